/*
 * Draws the panel that names a match's outcome and lists its gains, or tells of an injury. Show
 * and ShowInjury first fill in the texts, then let SetState choose word, sound and style, and last
 * play Pose on the reel, which draws the whole panel for a given time. Leave fades the panel out
 * and hides it, and the next SetState makes it visible again.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.MatchScreens;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>The word on a match's end, a line about it, and what it has brought.</summary>
public partial class SeasonResult : UserControl
{
    /// <summary>When the gains stand, and can begin to fly.</summary>
    public const double GainsShown = 0.6;

    /// <summary>
    /// One second longer than GainsShown, which leaves the gains time to fly before the clip ends.
    /// </summary>
    const double Length = 1.6;

    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    public SeasonResult() => InitializeComponent();

    /// <summary>Ends when what began to fly has arrived.</summary>
    public Task Show(ResultStateValue state, string line, MatchGains gains, SeasonReel reel, Action gainsShown)
    {
        // Experience has three cases below: null hides its chip, 0 shows the text for the limit,
        // and 40 shows +40 with its label.
        Line.SetTerm(line);
        (Points.Text, PointsChip.IsVisible) = ($"+{Terms.Get("Leagues/Summary/Points_Required", ("0", gains.Points))}", gains.Points > 0);
        (Xp.Text, XpChip.IsVisible) = (gains.Xp > 0 ? $"+{gains.Xp} {Terms.Get("Leagues/Summary/Card_Exp")}" : Terms.Get("PostMatch/XpLimit"), gains.Xp != null);
        ShowGain(CoinsChip, CoinsIcon, Coins, RewardKinds.Coins, gains.Coins);
        ShowGain(SupportersChip, SupportersIcon, Supporters, RewardKinds.Supporters, gains.Supporters);
        ShowGain(TokensChip, TokensIcon, Tokens, RewardKinds.EventTokens, gains.EventTokens);
        // Has to come before Play, which draws the first picture at once; the panel may still be
        // hidden and transparent from the last Leave.
        SetState(state);
        return reel.Play(Length, Pose, (GainsShown, gainsShown));
    }

    public Task ShowInjury(string footballer, SeasonReel reel)
    {
        Line.SetTerm("Leagues/Result/Injury", ("0", footballer));
        SetState(ResultStateValue.Injury);
        // An injury brings no gains, so the clip stops at 0.6 seconds, when the word and the line
        // already stand.
        return reel.Play(GainsShown, Pose);
    }

    public async Task Leave(SeasonReel reel)
    {
        await reel.Play(0.2, time => Opacity = 1 - time.Share(0, 0.2));
        IsVisible = false;
    }

    void SetState(ResultStateValue state)
    {
        var (word, sound) = state switch
        {
            ResultStateValue.Draw => ("PostMatch/Draw_Title", "AUE_QUICKMATCH_DRAW_ANIMATION"),
            ResultStateValue.Loss => ("PostMatch/Loss_Title", "AUE_QUICKMATCH_LOSS_ANIMATION"),
            ResultStateValue.Injury => ("MatchFeedMenu/Injury", "AUE_QUICKMATCH_INJURY_ANIMATION"),
            ResultStateValue.BigVictory => ("Leagues/Result/BigVictory_Title", "AUE_QUICKMATCH_VICTORY_ANIMATION"),
            ResultStateValue.Turnaround => ("Leagues/Result/Turnaround_Title", "AUE_QUICKMATCH_VICTORY_ANIMATION"),
            _ => ("PostMatch/Win_Title", "AUE_QUICKMATCH_VICTORY_ANIMATION"),
        };
        Word.SetTerm(word);
        _sounds.Post(sound);
        Rays.IsVisible = state is ResultStateValue.Win or ResultStateValue.BigVictory or ResultStateValue.Turnaround;
        // The three kinds of victory share the style "won", while the others use the name of their
        // state, such as "Draw". Replace drops the style of the previous result.
        Classes.Replace([Rays.IsVisible ? "won" : $"{state}"]);
        (IsVisible, Opacity, GainsBox.IsVisible) = (true, 1, state != ResultStateValue.Injury);
    }

    /// <summary>
    /// With nothing gained the chip is hidden and keeps its old icon and text, which is why
    /// visibility is set in both cases.
    /// </summary>
    void ShowGain(Control chip, Image icon, TextBlock text, string kind, int amount)
    {
        chip.IsVisible = amount > 0;
        if (amount > 0) (icon.Source, text.Text) = (_rewards.GetSpriteForCategory(kind, amount)?.Image, $"+{amount}");
    }

    /// <summary>
    /// Depends on nothing but the time, so a skipped clip can jump straight to its last picture.
    /// </summary>
    void Pose(double time)
    {
        Band.Pose(x: -1560 * (1 - time.Arrive(0, 0.25)));
        Banner.Pose(angle: -2);
        // The word shrinks from 2.2 times its size to its normal size by 0.45 seconds, as the
        // factor goes from 0 to 1.
        WordBox.Pose(scale: 2.2 - 1.2 * time.Land(0.1, 0.45), opacity: time.Share(0.1, 0.25));
        Rays.Pose(angle: Sunburst.Period * time.Arrive(0, Length), scale: time.Arrive(0.1, 0.6), opacity: 0.7);
        LineBox.Pose(y: 30 * (1 - time.Arrive(0.25, 0.55)), opacity: time.Share(0.25, 0.45));
        GainsBox.Pose(scale: 0.7 + 0.3 * time.Land(0.35, GainsShown), opacity: time.Share(0.35, 0.5));
    }
}
