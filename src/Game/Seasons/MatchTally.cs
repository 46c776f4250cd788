using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.Seasons;

/// <param name="StreakGoal">His goals in a row, with nobody else's in between.</param>
public readonly record struct CardPerformanceInfo(int TotalGoalInMatch, int StreakGoal);

/// <summary>Follows a match goal by goal, for the score and for what is said of each.</summary>
public sealed class MatchTally
{
    readonly List<string?> _scorers = [];
    bool _playerHasTrailed, _opponentHasTrailed;

    public Goals Score { get; private set; }

    /// <summary>The last goal has put a side in front that had been behind.</summary>
    public bool IsComeback { get; private set; }

    /// <summary>Of the last goal's scorer.</summary>
    public CardPerformanceInfo Scorer => new(_scorers.Count(IsLastScorer), Enumerable.Reverse(_scorers).TakeWhile(IsLastScorer).Count());

    public void Add(EventData goal)
    {
        _scorers.Add(goal.Footballer1Id);
        Score = Score.With(goal);
        IsComeback = Score.Lead > 0 ? _playerHasTrailed : Score.Lead < 0 && _opponentHasTrailed;
        if (Score.Lead > 0) (_playerHasTrailed, _opponentHasTrailed) = (false, _opponentHasTrailed || !IsComeback);
        if (Score.Lead < 0) (_opponentHasTrailed, _playerHasTrailed) = (false, _playerHasTrailed || !IsComeback);
    }

    bool IsLastScorer(string? footballerId) => footballerId == _scorers[^1];
}
