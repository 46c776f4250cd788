using Avalonia.Controls;

namespace Velmora.Game.MatchScreens;

/// <summary>The two clubs of a match with their goals, the player's at the left.</summary>
public partial class PostMatchResultUI : Grid
{
    int _lead;

    public PostMatchResultUI() => InitializeComponent();

    public void Initialize(PostMatchResultArgs args)
    {
        Own.Initialize(args.PlayerClubCrestUIData, args.PlayerProfileUIData, args.PlayerScore);
        Other.Initialize(args.OpponentClubCrestUIData, args.OpponentProfileUIData, args.OpponentScore);
        _lead = Math.Sign(args.PlayerScore - args.OpponentScore);
    }

    /// <summary>Each step goes from 0 to 1: the clubs come in, their goals come down, the loser steps back.</summary>
    public void Show(double arrival, double goals, double verdict)
    {
        var away = 800 * (1 - arrival * arrival);
        Own.Show(-away, goals, verdict * _lead);
        Other.Show(away, goals, verdict * -_lead);
    }
}
