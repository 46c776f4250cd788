using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Avalonia.VisualTree;
using Velmora.Art;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Rewards;

/// <summary>
/// One step of a reward track that climbs: its number, what it asks for, and its reward, left of the bar or with the class <c>right</c> on the other side.
/// Its owner decides on the state and on what a claim does.
/// </summary>
public partial class ClubProgressionRewardUI : UserControl, IInjected
{
    [Inject] readonly Frames _frames = null!;

    readonly ScaleTransform _fill = new(1, 0), _size = new();

    Animator _animator = null!;
    Action<Point>? _claim;
    IBrush? _reachedInk;

    public ClubProgressionRewardUI()
    {
        InitializeComponent();
        ProgressFill.RenderTransform = _fill;
        Tile.RenderTransform = _size;
        Claim.Click += (_, _) => ClaimLevelRewards();
    }

    public enum State { Uninitialized = -1, Locked, Claimable, Claimed, LockedAndPopped }

    public State CurrentState { get; private set; } = State.Uninitialized;

    public Button ClaimButton => Claim;

    public void OnInjected() => _animator = new Animator(this, _frames);

    /// <summary>Nothing stays of the step that the widget showed before. The new one is locked.</summary>
    /// <param name="countryCode">The track is this league's: its flag stands for the points.</param>
    public void Initialize(ClubProgressionRewardUIParam param, string countryCode = "")
    {
        UndoOverride();
        _claim = param.ClaimLevelRewardsAction;
        Level.Text = $"{param.DisplayedLevel}";
        Value.Text = param.Value;
        Supporters.Text = DataUtil.ToAmountText(param.ClubSupporters);
        ShowReward(param);
        if (countryCode != "") SetLeagueIcon(countryCode);
        InitializeProgressBar(0);
        SetState(State.Locked, animate: false);
    }

    public void SetState(State state, bool animate)
    {
        CurrentState = state;
        _animator.Skip();
        _animator.Set("State", state);
        CheckMark.SetAnimate(animate);
        if (state == State.Claimed) CheckMark.Activate();
        else CheckMark.Init(false);
        if (state == State.LockedAndPopped || state == State.Claimable && animate) Detached.Run(Pop);
        ColorLevel();
    }

    /// <param name="value">How much of the way to this step is done, from 0 to 1.</param>
    public void InitializeProgressBar(double value)
    {
        _fill.ScaleY = Math.Clamp(value, 0, 1);
        LevelFill.IsVisible = value == 1;
        Classes.Set("reached", value == 1);
    }

    /// <summary>Paints the step in the colour of a side, until it shows another one.</summary>
    /// <param name="textColor">For the number of a step that is reached.</param>
    public void OverrideColorAndIcon(Color color, IImage? icon, bool overrideClaimColor, bool overrideTextColor, Color textColor)
    {
        UndoOverride();
        Supporters.Icon = icon;
        ProgressFill.Background = LevelFill.Fill = new SolidColorBrush(color);
        if (overrideClaimColor) Frame.BorderBrush = LevelFill.Fill;
        if (overrideTextColor) _reachedInk = new SolidColorBrush(textColor);
        ColorLevel();
    }

    public void SetLeagueIcon(string countryCode) => Supporters.Icon = Flags.Knows(countryCode) ? Pictures.Flag(countryCode) : null;

    public void ClaimLevelRewards()
    {
        if (this.FindAncestorOfType<VelmoraBaseView>() is { } view && Prize.TranslatePoint(new Rect(Prize.Bounds.Size).Center, view) is { } place) _claim?.Invoke(place);
    }

    void ShowReward(ClubProgressionRewardUIParam param)
    {
        Crest.IsVisible = param.UnlockableLeagueCountryCode != "";
        Reward.IsVisible = !Crest.IsVisible;
        Reward.Source = param.RewardPicture ?? param.RewardSprite?.Image;
        Sticker.Source = param.RewardCardPackStickerSprite?.Image;
        Sticker.IsVisible = Sticker.Source != null;
        if (Crest.IsVisible) Detached.Run(() => Crest.InitAsync(-1, param.UnlockableLeagueCountryCode));
    }

    void UndoOverride()
    {
        _reachedInk = null;
        Supporters.Icon = Pictures.Of(Currency.Supporters);
        ProgressFill.ClearValue(Border.BackgroundProperty);
        LevelFill.ClearValue(Avalonia.Controls.Shapes.Shape.FillProperty);
        Frame.ClearValue(Border.BorderBrushProperty);
    }

    void ColorLevel()
    {
        if (_reachedInk != null && CurrentState is State.Claimable or State.Claimed) Level.Foreground = _reachedInk;
        else Level.ClearValue(TextBlock.ForegroundProperty);
    }

    Task Pop() => _animator.PlayAsync("Unlock", Durations.Reveal, share => _size.ScaleX = _size.ScaleY = 1 + 0.12 * Math.Sin(Math.PI * Math.Sqrt(share)), _frames);
}
