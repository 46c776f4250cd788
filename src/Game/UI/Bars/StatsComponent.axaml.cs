using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.UI;

/// <summary>The strength of the player's eleven: overall, the four parts of the game, its traits, and how fresh it is.</summary>
public partial class StatsComponent : UserControl
{
    [Inject] readonly PlayerManager _player = null!;

    SquadTeamStats? _shown;

    public StatsComponent() => InitializeComponent();

    /// <summary>Shows the squad as it is stored.</summary>
    /// <param name="isNewPlayer">Somebody has signed in: no number that was shown before is his.</param>
    public void ShowSquad(bool isNewPlayer = false)
    {
        if (isNewPlayer) _shown = null;
        if (_player.GetPlayerSquad() is not { } squad) return;
        SetStats(_player.GetSquadTeamStats(squad), squad.Traits.ActiveTraits.Count);
        Stamina.SetValueAndThreshold(squad.TeamStaminaPercentage, squad.TeamStaminaThreshold);
    }

    /// <summary>The player's club stands in the place of the title.</summary>
    public void ShowOwner(bool isShown)
    {
        (Owner.IsVisible, Title.IsVisible) = (isShown, !isShown);
        if (isShown) Owner.Show(_player.ClubCrest, _player.GetUserClub()?.Name, _player.PlayerProfilePicture ?? _player.DefaultProfilePicture);
    }

    /// <param name="isAffecting">A difference to the numbers before counts; else it is told in grey.</param>
    public void SetStats(SquadTeamStats stats, int activeTraits, bool isAffecting = true)
    {
        _shown = stats = Encourage(stats);
        foreach (var (stat, value) in Pair(stats, activeTraits)) stat.Set(value, isAffecting);
        Stamina.SetSwapStats(0);
    }

    /// <summary>Shows what a change that isn't made yet would do.</summary>
    /// <returns>How many more numbers rise than fall, and whether the overall is among them.</returns>
    public (int Balance, bool MovesOverall) ChangeStats(UpdateTopBarStats change)
    {
        if (_shown == null) SetStats(change.Stats, change.NbrActiveTraits);
        var stats = Encourage(change.Stats);
        if (change.UpdateStamina) Stamina.SetSwapStats(stats.TeamStamina - _shown!.TeamStamina);
        var balance = Pair(stats, change.NbrActiveTraits).Sum(pair => pair.Stat.Preview(pair.Value, change.IsMainValueSwap, change.IsAffectingStat));
        return (balance, stats.TeamOvr != _shown!.TeamOvr);
    }

    /// <summary>A tactic marks the stats that it lifts; its end takes all marks away.</summary>
    public void ApplyTacticBoostAnim(LeagueBoostEvent tactic)
    {
        foreach (var (stat, boost) in new[] { (Attack, tactic.AttBoost), (Defense, tactic.DefBoost), (Pressing, tactic.PreBoost), (Possession, tactic.PosBoost) })
            stat.BoostMarker.IsVisible = tactic.IsActive && (boost >= 1 || stat.BoostMarker.IsVisible);
    }

    (SquadStat Stat, int Value)[] Pair(SquadTeamStats stats, int activeTraits) =>
        [(Attack, stats.TeamAtk), (Pressing, stats.TeamPre), (Overall, stats.TeamOvr), (Possession, stats.TeamPos), (Defense, stats.TeamDef), (Traits, activeTraits)];

    /// <summary>During the tutorial no number ever falls.</summary>
    SquadTeamStats Encourage(SquadTeamStats stats) => _shown == null || _player.GetFtueCompletionStatus() ? stats : new()
    {
        TeamOvr = Math.Max(stats.TeamOvr, _shown.TeamOvr),
        TeamAtk = Math.Max(stats.TeamAtk, _shown.TeamAtk),
        TeamPre = Math.Max(stats.TeamPre, _shown.TeamPre),
        TeamPos = Math.Max(stats.TeamPos, _shown.TeamPos),
        TeamDef = Math.Max(stats.TeamDef, _shown.TeamDef),
        TeamStamina = stats.TeamStamina,
    };
}
