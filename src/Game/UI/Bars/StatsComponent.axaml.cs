using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.UI;

/// <summary>The strength of the player's eleven: overall, the four parts of the game, and how fresh it is.</summary>
public partial class StatsComponent : UserControl
{
    [Inject] readonly PlayerManager _player = null!;

    SquadTeamStats? _shown;

    public StatsComponent() => InitializeComponent();

    /// <summary>Shows the squad as it is stored.</summary>
    public void ShowSquad()
    {
        if (_player.GetPlayerSquad() is not { } squad) return;
        SetStats(_player.GetSquadTeamStats(squad));
        Stamina.IsVisible = _player.Experiments.StaminaEnabled;
        Stamina.SetValueAndThreshold(squad.TeamStaminaPercentage, squad.TeamStaminaThreshold);
    }

    public void SetStats(SquadTeamStats stats)
    {
        _shown = stats = Encourage(stats);
        foreach (var (stat, value) in Pair(stats)) stat.Set(value);
        Stamina.ShowChange(0);
    }

    /// <summary>Shows what a change that isn't made yet would do. Gives more than 0 when more numbers rise than fall, less than 0 when it is the other way.</summary>
    public int ChangeStats(SquadTeamStats stats, bool isMainValueSwap, bool isAffecting)
    {
        Stamina.ShowChange(stats.TeamStamina - (_shown?.TeamStamina ?? stats.TeamStamina));
        return Pair(Encourage(stats)).Sum(pair => pair.Stat.Preview(pair.Value, isMainValueSwap, isAffecting));
    }

    (SquadStat Stat, int Value)[] Pair(SquadTeamStats stats) =>
        [(Attack, stats.TeamAtk), (Pressing, stats.TeamPre), (Overall, stats.TeamOvr), (Possession, stats.TeamPos), (Defense, stats.TeamDef)];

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
