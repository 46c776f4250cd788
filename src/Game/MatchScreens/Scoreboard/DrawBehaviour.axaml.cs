using Avalonia.Controls;

namespace Velmora.Game.MatchScreens;

/// <summary>A large board on which both clubs stand level, with the score between their crests.</summary>
public partial class DrawBehaviour : UserControl
{
    public DrawBehaviour() => InitializeComponent();

    public void Initialize(ScorelineSide own, ScorelineSide opponent)
    {
        (HomeClubLogo.Source, HomeClub.Text, AwayClubLogo.Source, AwayClub.Text) = (own.ClubCrest, own.ClubName, opponent.ClubCrest, opponent.ClubName);
        Score.Text = $"{own.Score} : {opponent.Score}";
    }
}
