using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Squad;

namespace Velmora.Game.Tutorial;

/// <summary>Points at the card of the league's eleven that stands where the player's star plays.</summary>
public abstract class FtueStarAreaBehaviour : BaseFtueBehaviour
{
    [Inject] readonly PreferenceStore _preferences = null!;

    protected LeagueSquadBuildingView? Squad => Screen<LeagueSquadBuildingView>(EViewKey.LeagueSquadBuilding);

    protected virtual EPitchAreaType Area => Enum.TryParse<EPitchAreaType>(_preferences.GetText(FtueMarkers.StarAreaKey), out var area) ? area : EPitchAreaType.CM;

    protected override Control? FindTarget() => Squad?.GetHitzoneTransformFromPitchArea(Area);
}

/// <summary>The card that makes way for one from a drawer.</summary>
public sealed class FtueCardFromPitchBehaviour : FtueStarAreaBehaviour
{
    [Inject] readonly PlayerManager _player = null!;

    protected override EPitchAreaType Area => _player.PickYouStarFeatureFlagEnabled ? EPitchAreaType.LM : base.Area;

    public override void Clicked()
    {
        if (Place is PitchCard card) Squad?.AddSelectedCardFromPitchToSwap(card.Card);
    }
}

/// <summary>The card in whose inspector the star is swapped in.</summary>
public sealed class FtueSwapInYourStarBehaviour : FtueStarAreaBehaviour
{
    public override void Clicked() => Squad?.LoadInspectorWithCard(Place as PitchCard);
}

/// <summary>The card of the eleven that the player can afford to upgrade.</summary>
public sealed class FtueCardUpgradeFromPitchBehavior : BaseFtueBehaviour
{
    [Inject] readonly CardUpgradeService _upgrades = null!;

    public override double Patience => ShortPatience;

    SquadBuildingView? Squad => Screen<SquadBuildingView>(EViewKey.LeagueSquadBuilding) ?? Screen<SquadBuildingView>(EViewKey.Squad);

    public override void Clicked() => Squad?.LoadInspectorWithCard(Place as PitchCard);

    public override Task OnTargetMissing()
    {
        TinyLog.Error("FtueCardUpgradeFromPitchBehavior: Failed to get a card transform");
        return Task.CompletedTask;
    }

    protected override Control? FindTarget() =>
        _upgrades.GetCardToUpgrade() is { } card ? Squad?.GetHitzoneTransformFromSquadEntry(new() { FootballerId = card.FootballerId }) : null;
}
