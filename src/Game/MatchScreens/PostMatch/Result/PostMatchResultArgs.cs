using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <param name="Anim">The animation of this result; the view takes it over.</param>
public sealed record PostMatchResultArgs(
    PostMatchTimeline Anim,
    ClubCrestUIData PlayerClubCrestUIData, ClubCrestUIData OpponentClubCrestUIData,
    ProfileUIData PlayerProfileUIData, ProfileUIData OpponentProfileUIData,
    int PlayerScore, int OpponentScore);
