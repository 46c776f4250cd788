using Avalonia.Interactivity;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Leagues;

namespace Velmora.Game.Seasons;

/// <summary>A footballer was hurt: the season waits until the eleven is changed.</summary>
public partial class LeagueInjuryPanel : SeasonPanel
{
    [Inject] readonly Bus _bus = null!;

    public LeagueInjuryPanel() => InitializeComponent();

    public Task Open(UserFootballer injuredPlayer)
    {
        var card = Card.CreateCard(injuredPlayer, GameConstants.Cards.BEAUTY_CARD);
        card.ShowOrHideInjuryIcon();
        card.ShowOrHideInjuryOutline();
        return Appear(Title, Card, Answer);
    }

    void OnConfirmMakeChanges(object? sender, RoutedEventArgs press)
    {
        if (!Disappear()) return;
        Card.ReleaseCard();
        _bus.Publish(new LeagueSeasonInterruptionEvent(true));
    }
}
