/*
 * Shows a play button with a second line about the league that was played last. Init waits until
 * both the ladder and the player's progress are there, then Describe writes the line or returns
 * null, which hides the button. The button only describes: its click is handled by whoever places
 * it.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>Leads into the league that was played last, and tells its next match or its tier.</summary>
public sealed class LeaguePlayButton : Button
{
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly Frames _frames = null!;

    readonly TextBlock _text = new() { Classes = { "body" } };

    public LeaguePlayButton()
    {
        Classes.AddRange(["primary", "calm"]);
        var play = new TextBlock { Classes = { "display" } };
        play.SetTerm("Common/Play");
        Content = new StackPanel { Children = { new Viewbox { Classes = { "fit" }, Child = play }, new Viewbox { Classes = { "fit" }, Child = _text } } };
    }

    /// <summary>
    /// Without this Avalonia would look for a theme made for this very class and not use the one
    /// for Button.
    /// </summary>
    protected override Type StyleKeyOverride => typeof(Button);

    /// <summary>
    /// Both are needed: Describe takes names and tiers from the ladder, and the played matches from
    /// the progress.
    /// </summary>
    bool IsKnown => _leagues.LeagueConfigFetched && _leagues.IsPlayerProgressionFetched;

    /// <summary>Waits for the leagues. Without one that was played the button hides.</summary>
    public void Init(CancellationToken token) => Detached.Run(async () =>
    {
        if (!IsKnown)
        {
            IsEnabled = false;
            _text.SetTerm("Common/Loading");
            // The wait ends with the caller's token or with the button's own life, whichever comes
            // first, so it doesn't outlast either.
            using var wait = CancellationTokenSource.CreateLinkedTokenSource(token, this.LifetimeToken());
            await this.WhileBusy(() => _frames.Until(() => IsKnown, wait.Token));
        }
        IsEnabled = true;
        _text.Text = Describe();
        IsVisible = _text.Text != null;
    });

    string? Describe()
    {
        // The last played league may be missing from the present ladder, so league and tier are
        // each looked up and any gap gives null.
        if (_leagues.LastPlayedLeague is not { } last || _leagues.Config.FindLeagueConfig(last.LeagueId) is not { } league || _leagues.GetTierConfig(last.TierId) is not { } tier)
            return null;
        var name = Terms.Get(league.FullNameLocalizationTerm);
        // Counts the match to come: after 3 of 10 the line ends in "4/10". Before the first match,
        // or without any progress, it names the tier.
        return _leagues.GetLeagueProgression(league.Id) is { PlayedMatches: > 0 and var played }
            ? $"{name} - {played + 1}/{tier.TotalMatchPerSeason}"
            : $"{name} - {Terms.Get("Leagues/Menu/Tier")} {DataUtil.ToReadableNumeral(LeagueUtils.GetTierRomanNumeral(tier.TierNumber))}";
    }
}
