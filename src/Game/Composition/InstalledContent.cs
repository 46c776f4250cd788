using Velmora.Game.App;
using Velmora.Game.Home;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.UI;

namespace Velmora.Game.Composition;

/// <summary>The assets that come with the program: configuration records, each under its file's name, and templates that records or screens ask for by key.</summary>
public static class InstalledContent
{
    public static ContentCatalogue Open()
    {
        var catalogue = new ContentCatalogue();
        catalogue.AddFolder(Path.Combine(DataFolder.Content, "configs"));
        catalogue.Add(GameConstants.Cards.LITE_CARD, Template.Of<Card2DComponent>());
        catalogue.Add(GameConstants.Cards.BEAUTY_CARD, Template.Of<Card3DComponent>());
        catalogue.Add("PackOpening/OneCard", Template.Of<PackOpeningOneCardView>());
        catalogue.Add("PackOpening/MultipleCards", Template.Of<PackOpeningMultipleCardsView>());
        catalogue.Add("PackOpening/Master", Template.Of<PackOpeningMasterView>());
        catalogue.Add("default", Template.Of<SpecialOfferButton>());
        catalogue.Add("default_smaller", Template.Of<SpecialOfferButton>());
        catalogue.Add("MainMenu/VersusEvent", Template.Of<MainMenuVersusEventPanel>());
        catalogue.Add(MainScene.Key, Template.Of<MainScene>());
        return catalogue;
    }
}
