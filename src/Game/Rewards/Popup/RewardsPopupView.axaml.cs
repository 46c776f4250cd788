/*
 * Shows rewards as a hero and tiles, waits for the player, then fades them out while a pack among
 * them is opened. ShowReward leads through ShowEntries and HideEntries, and needs the view to be
 * open. The wait hangs on _continue, which OnContinue completes from a click or tap, and on the
 * view's close token. Sounds and haptics come from banks that are loaded on opening and unloaded
 * on closing.
 */
using Avalonia;
using Avalonia.Animation.Easings;
using Avalonia.Input;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;
using static Velmora.Game.App.AudrelHapticExtentions;

namespace Velmora.Game.Rewards;

/// <summary>Shows what the player has got. A pack among it is opened when he goes on.</summary>
public partial class RewardsPopupView : VelmoraBaseView
{
    /// <summary>
    /// Further rewards are not drawn, though the whole list still goes to the wallet refresh.
    /// </summary>
    const int MostEntries = 9;

    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly PackOpening _packOpening = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly Frames _frames = null!;

    /// <summary>There only while the player can go on.</summary>
    TaskCompletionSource? _continue;

    public RewardsPopupView() => InitializeComponent();

    public override bool IsQuiet => false;

    /// <summary>Ends when the player has seen everything, or when the view is taken away.</summary>
    /// <param name="isShopReward">The player knows what he has bought: only a pack is shown, and at once.</param>
    /// <param name="title">The term that says what it is for.</param>
    public async Task ShowReward(RewardData data, bool isShopReward = false, string? title = null)
    {
        if (!IsOpen) return;
        Popup.Header = Terms.Get(title ?? "Rewards/Title");
        (Result.IsVisible, ResultText.Text) = (data.MatchResult != null, data.MatchResult);
        // Taken before the first wait, so the steps and the catch filter below look at the same
        // token.
        var closing = CloseCancellationToken;
        try
        {
            // A shop reward skips the entries; without a pack in it, nothing is shown at all.
            if (!isShopReward) await ShowEntries(data, closing);
            await Task.WhenAll(HideEntries(), data.IsCardPack() ? _packOpening.OpenPack(data, Opening, isShopReward, closing) : Task.CompletedTask);
        }
        catch (OperationCanceledException) when (closing.IsCancellationRequested)
        {
            // Closing the view is a normal end for the caller; a cancellation while the view isn't
            // closing goes on to him.
            return;
        }
    }

    protected override void OnInjected()
    {
        Continue.Click += (_, _) => OnContinue();
        Hero.Tapped += (_, _) => OnContinue();
    }

    /// <summary>The space bar goes through an opening as Enter does, also while nothing has the focus.</summary>
    protected override void OnKeyDown(KeyEventArgs e)
    {
        // Takes the key only while the sequence player is the sole child of Opening; otherwise
        // Space is left unhandled.
        if (e.Key != Avalonia.Input.Key.Space || Opening.Children is not [PackOpeningSequencePlayer opening]) return;
        e.Handled = true;
        opening.OnTouched();
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_REWARDS);
        _haptics.LoadHapticBank(HAPTICBANKS.HB_REWARDS);
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        // Ends the chant that PlayFanfare started, while its bank is still loaded.
        _sounds.Post("AUE_ENV_REWARDS_CROWD_CHANT_STOP");
        _sounds.UnloadBank(AudrelAudioExtensions.BANKS.SB_REWARDS);
        _haptics.UnLoadHapticBank(HAPTICBANKS.HB_REWARDS);
        Popup.IsVisible = false;
        Particles.Clear();
        return base.OnCloseAsync(isInstant, token);
    }

    /// <summary>Ends when the player goes on.</summary>
    async Task ShowEntries(RewardData data, CancellationToken token)
    {
        // Drops the source of an earlier reward, so presses do nothing until the new entries have
        // appeared.
        _continue = null;
        var entries = Fill(data);
        ContinueText.SetTerm(data.IsCardPack() ? "Common/Open" : "Common/Continue");
        PlayFanfare(data.IsCardPack());
        Popup.IsVisible = true;
        // The new entries need their bounds now: the sparks below start from the centre of the
        // first one.
        UpdateLayout();
        Animator.Set("Show", true);
        if (entries is [var first, ..] && first.TranslatePoint(new Rect(first.Bounds.Size).Center, Particles) is { } middle) Particles.Play(Bursts.Sparks, middle);
        await Animator.PlayAsync("appear", Durations.Reveal, share => Pop(entries, share), _frames);
        _continue = new();
        // Throws when the view closes, which ShowReward catches; the wallet refresh below follows
        // only a press.
        await _continue.Task.WaitAsync(token);
        _player.RefreshWalletAfter(data.List.Select(entry => entry.Category));
    }

    async Task HideEntries()
    {
        Animator.Set("Show", false);
        // After a shop reward the popup was never shown, so there is nothing to fade and the
        // opening isn't held up.
        if (Popup.IsVisible) await Animator.PlayAsync("disappear", Durations.Quick);
        Popup.IsVisible = false;
    }

    /// <summary>A pack is the hero, and so is a reward that comes alone; the others stand beneath.</summary>
    List<RewardPreviewElement> Fill(RewardData data)
    {
        Hero.Child = null;
        Tiles.Children.Clear();
        List<RewardPreviewElement> entries = [];
        // Cuts to nine in list order first, then brings packs to the front; the sort is stable, so
        // the rest keep their order.
        foreach (var reward in data.List.Take(MostEntries).OrderByDescending(reward => reward.IsCardPack))
        {
            var entry = new RewardPreviewElement();
            // Only the first pack can be the hero, a second one becomes a tile.
            var isHero = Hero.Child == null && (reward.IsCardPack || data.List.Count == 1);
            entry.Classes.Set("hero", isHero);
            // Tiles are large only when there is no pack and the list has at most three rewards.
            entry.Classes.Set("large", !isHero && !data.IsCardPack() && data.List.Count <= 3);
            entry.Init(reward.Category, reward.Amount, _rewards, data.CardPackKey);
            if (isHero) Hero.Child = entry;
            else Tiles.Children.Add(entry);
            entries.Add(entry);
        }
        // Four tiles stand two by two, seven or eight in rows of four, and five, six or nine in
        // rows of three.
        Tiles.Columns = Tiles.Children.Count switch { <= 3 and var few => few, 4 => 2, 7 or 8 => 4, _ => 3 };
        Tiles.IsVisible = Tiles.Children.Count > 0;
        Hero.IsVisible = Hero.Child != null;
        return entries;
    }

    /// <summary>One after the other they spring into their places.</summary>
    static void Pop(List<RewardPreviewElement> entries, double share)
    {
        foreach (var (place, entry) in entries.Index())
        {
            var own = share.Staggered(place, entries.Count);
            // Grows from half size, and the easing carries it a little beyond full size before it
            // comes to rest.
            var size = 0.5 + 0.5 * new BackEaseOut().Ease(own);
            // Fully opaque after a third of its own time, well before it stops moving.
            entry.Opacity = Math.Min(1, 3 * own);
            entry.RenderTransform = new ScaleTransform(size, size);
        }
    }

    void PlayFanfare(bool hasPack)
    {
        _sounds.Post("AUE_ENV_REWARDS_CROWD_CHANT_START");
        _sounds.Post("AUE_UI_REWARD_GLOBAL_REWARDSSUMMARY_APPEAR");
        _haptics.PlayHaptic(HAPTICEVENTS.HAPTICS_REWARD_GLOBAL_CHECKMARK);
        // With a pack the fanfare ends here; the summary sound and its haptic are for rewards
        // without one.
        if (hasPack) return;
        _sounds.Post("AUE_UI_REWARD_REWARDSSUMMARY");
        var isStateSet = _sounds.GetState("AUDIOPARAM_ISMATCH") != "";
        _haptics.PlayHaptic(isStateSet ? HAPTICEVENTS.HAPTICS_REWARD_REWARDSSUMMARY : HAPTICEVENTS.HAPTICS_REWARD_REWARDSSUMMARY_SHORT, delay: 1);
    }

    /// <summary>
    /// Does nothing before the entries have appeared, and a second press is harmless because
    /// TrySetResult, unlike SetResult, doesn't throw on a completed source.
    /// </summary>
    void OnContinue() => _continue?.TrySetResult();
}
