using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

/// <summary>The scripted matches, which take the place of the server's while the classic tutorial runs.</summary>
public sealed partial class FtueService
{
    FtueData? _ftueData;
    int _currentMatchIndex;

    /// <summary>Past the script's end its last match is played again. None without a script.</summary>
    public ScriptedMatch? CurrentMatch => Current is { } match ? ScriptedMatch.From(_ftueData!, match) : null;

    FtueData.Match? Current => _ftueData?.Matches.Take(_currentMatchIndex + 1).LastOrDefault();

    /// <summary>False when there is no script to play.</summary>
    public async Task<bool> FetchFtueData()
    {
        if ((await queries.Send(new GetFtueInitDataQuery(Terms.Language))).Data is not { FtueData.Matches.Count: > 0 } script) return false;
        if (!string.IsNullOrEmpty(script.Token)) queries.AuthToken = script.Token;
        StoreFtueData(script.FtueData);
        return true;
    }

    public void StoreFtueData(FtueData script) => _ftueData = script;

    /// <summary>The player tries out under a plain crest, and without a face.</summary>
    public void SetFtueUserData()
    {
        player.SetFtueProfilePicture(player.DefaultProfilePicture);
        player.SetFtueUserClub(_ftueData!.Club, Pictures.Crest("trial", ""));
    }

    public int GetCurrentMatchIndex() => _currentMatchIndex;

    public void SetNextMatch() => _currentMatchIndex++;

    public async Task SetMatchCompleted()
    {
        if (Current is { } match && await queries.Send(new SetFtueMatchCompletedQuery(match.FtueMatchId)) is { Failure: { } failure }) TinyLog.Error("error " + failure);
    }
}
