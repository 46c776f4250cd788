using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Matches;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.MatchScreens;

/// <summary>Who stands on one side of a score. The names are other people's words: they are shown as they are, never read as terms or markup.</summary>
public sealed record ScorelineSide(int Score, string Username, string ClubName, IImage? ClubCrest, IImage ProfilePicture)
{
    /// <summary>The player is at the left in every match, with his own goals.</summary>
    public static (ScorelineSide Own, ScorelineSide Opponent) Of(ShortMatchService match, PlayerManager player)
    {
        var details = match.ShortMatchData.InstantMatchDetails;
        var opponent = player.GetOpponentSquad();
        return (
            Side(match.HomeScore, details.PlayerUsername, player.GetUserClub()?.Name, player.ClubCrest, player.PlayerProfilePicture),
            Side(match.AwayScore, details.OpponentUsername, opponent?.SquadClubInfo?.Name, opponent?.ClubCrest, opponent?.Profile));

        ScorelineSide Side(int score, string name, string? club, IImage? crest, IImage? picture) =>
            new(score, name, club ?? Terms.Get("MatchFeedMenu/MatchNoClub"), crest, picture ?? player.DefaultProfilePicture);
    }
}
