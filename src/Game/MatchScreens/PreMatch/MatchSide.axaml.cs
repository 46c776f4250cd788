using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>One of the two clubs that are about to meet. With the class <c>opponent</c> it is the other one.</summary>
public partial class MatchSide : UserControl
{
    public MatchSide() => InitializeComponent();

    public void ShowSearch()
    {
        Classes.Add("searching");
        ClubName.SetTerm("MatchFeedMenu/PreMatchMatchingInfo");
    }

    public void ShowTitle(bool isHome)
    {
        Title.SetTerm(isHome ? "MatchFeedMenu/PreMatchHomeTeamInfo" : "MatchFeedMenu/PreMatchAwayTeamInfo");
        Heading.Opacity = 1;
    }

    public void ShowOwner(ProfileUIData owner, string? division, string tierName)
    {
        Classes.Remove("searching");
        Glass.IsVisible = false;
        Owner.Initialize(owner);
        TierName.Text = tierName;
        DivisionCrest.Source = tierName == "" ? null : DivisionsCrestLibrary.GetCrestSprite(division);
        Details.Classes.Add("in");
    }

    public void ShowClub(ClubCrestUIData club)
    {
        ClubName.Text = club.ClubName ?? "";
        Crest.Initialize(club);
        Unknown.IsVisible = false;
        Emblem.Classes.Add("in");
    }

    public void ShowNoClub() => ClubName.SetTerm("MatchFeedMenu/MatchNoClub");
}
