using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>What a free kick's boost and the player's tactic make of the team's stats on the screen.</summary>
public static class TeamBoosts
{
    /// <summary>The overall gains a quarter of the boost. With a tactic that gain is quartered again, together with the tactic's sum.</summary>
    public static SquadTeamStats Apply(SquadTeamStats team, SeasonStatBoost? boost, TacticStatModifier? tactic)
    {
        var (season, played) = (boost ?? new(0, 0, 0, 0), tactic ?? new(0, 0, 0, 0));
        var gain = (season.Attack + season.Defense + season.Possession + season.Pressing) / 4;
        if (tactic != null) gain = (gain + played.Attack + played.Defense + played.Possession + played.Pressing) / 4;
        return new()
        {
            TeamOvr = team.TeamOvr + gain,
            TeamAtk = team.TeamAtk + season.Attack + played.Attack,
            TeamDef = team.TeamDef + season.Defense + played.Defense,
            TeamPos = team.TeamPos + season.Possession + played.Possession,
            TeamPre = team.TeamPre + season.Pressing + played.Pressing,
            TeamStamina = team.TeamStamina,
        };
    }

    /// <summary>Tells the top bar the active squad's stats with both in them.</summary>
    public static UpdateTopBarStats ForTopBar(PlayerManager player, SeasonStatBoost? boost, TacticStatModifier? tactic) =>
        new(Apply(player.GetSquadTeamStats(), boost, tactic), player.GetPlayerTotalActiveTraitsCount(), IsChange: true, UpdateStamina: false);

    /// <summary>Tells the top bar which stats a tactic lifts; without one its markers go.</summary>
    public static LeagueBoostEvent Markers(TacticStatModifier? tactic) =>
        tactic == null ? new(false) : new(true, tactic.Attack, tactic.Defense, tactic.Possession, tactic.Pressing);
}
