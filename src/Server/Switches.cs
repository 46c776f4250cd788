using System.Collections.Concurrent;
using Microsoft.AspNetCore.Http;
using Velmora.Server.Matches;

namespace Velmora.Server;

/// <summary>Lets tests see how the game bears a bad day of its server.</summary>
public sealed class Switches
{
    int _failures;
    int _lostAnswers;

    /// <summary>Tells every client that it is too old.</summary>
    public bool MustUpdate { get; set; }

    /// <summary>Settings that hold over those of the file, such as an announcement under "Maintenance".</summary>
    public ConcurrentDictionary<string, string> Configuration { get; } = [];

    /// <summary>Off, new players have the tutorials behind them.</summary>
    public bool Tutorial { get; set; } = true;

    /// <summary>Off, new players come home without a pack to open first.</summary>
    public bool WelcomePack { get; set; } = true;

    /// <summary>Off, no offer of two teams greets a player who comes home.</summary>
    public bool TwoTeamOffers { get; set; } = true;

    /// <summary>Off, no drills are dealt or served.</summary>
    public bool Drills { get; set; } = true;

    /// <summary>Off, clients know of no partner event, and no deed counts for one.</summary>
    public bool PartnerEvent { get; set; } = true;

    /// <summary>Off, no login streak greets a player who comes home.</summary>
    public bool Streak { get; set; } = true;

    /// <summary>Off, the calendar has no versus event, no stage event and no event of the scout.</summary>
    public bool Events { get; set; } = true;

    public MatchSwitches Match { get; } = new();

    /// <summary>Answers nobody, as if the server were gone.</summary>
    public bool Silent { get; set; }

    /// <summary>How long each request waits before its work begins.</summary>
    public TimeSpan Delay { get; set; }

    /// <summary>The next requests fail before anything is done. Pictures and files don't count.</summary>
    public void FailNext(int requests) => _failures = requests;

    /// <summary>The next requests are carried out, but their answers never arrive. Pictures and files don't count.</summary>
    public void LoseNextAnswers(int requests) => _lostAnswers = requests;

    internal async Task Disturb(HttpContext http, RequestDelegate next)
    {
        await Task.Delay(Delay, http.RequestAborted);
        if (Silent)
            http.Abort();
        else if (HttpMethods.IsPost(http.Request.Method) && Takes(ref _failures))
            http.Response.StatusCode = StatusCodes.Status500InternalServerError;
        else if (HttpMethods.IsPost(http.Request.Method) && Takes(ref _lostAnswers))
        {
            http.Response.Body = Stream.Null;
            await next(http);
            http.Abort();
        }
        else
            await next(http);
    }

    static bool Takes(ref int left) => left > 0 && Interlocked.Decrement(ref left) >= 0;
}
