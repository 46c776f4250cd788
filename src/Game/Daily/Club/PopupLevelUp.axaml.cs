/*
 * Plays the club's rise from its old level to its new one. OnInitializeAsync stores the data and
 * draws the old level at rest, then OnOpenAsync starts Rise, which runs Fill for the old bar,
 * changes the level with confetti, and runs Fill again for the new bar. ShowSupporters and Needed
 * measure against the levels in _rise, so it has to be set before they are called.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Daily;

/// <param name="UserClubProgression">After the rise.</param>
public sealed record LevelUpUIData(IReadOnlyList<ClubLevel> ClubLevels, UserClubProgression UserClubProgression, UserClubProgression LastUserClubProgression)
{
    /// <summary>For looking at the layout.</summary>
    public static LevelUpUIData MockValue { get; } = new(
        [new() { Id = 0 }, new() { Id = 1, TotalNeededSupporters = 10 }, new() { Id = 2, TotalNeededSupporters = 30 }],
        new() { Id = 1, Level = 2, SupportersCount = 15 },
        new() { Id = 0, Level = 1, SupportersCount = 2 });
}

/// <summary>Fills the bar of the level that the club has left, celebrates the new one, and fills that as far as the club has come.</summary>
public partial class PopupLevelUp : VelmoraBaseView<LevelUpUIData>
{
    const double FillSeconds = 0.7, PauseSeconds = 0.2;

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    LevelUpUIData _rise = null!;

    public PopupLevelUp() => InitializeComponent();

    protected override void OnInjected() => Continue.Click += (_, _) => Detached.Run(() => _views.HideViewAsync(this));

    protected override Task OnInitializeAsync(LevelUpUIData rise, CancellationToken token)
    {
        _rise = rise;
        Crest.Source = _player.ClubCrest;
        Gained.Text = $"+{rise.UserClubProgression.SupportersCount - rise.LastUserClubProgression.SupportersCount}";
        Spark.IsVisible = false;
        ShowLevel(rise.LastUserClubProgression.Id);
        ShowSupporters(rise.LastUserClubProgression.Id, rise.LastUserClubProgression.SupportersCount);
        return Task.CompletedTask;
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        await base.OnOpenAsync(token);
        // Not awaited, so the opening completes while the bars still fill. The view may have
        // closed during the base call, and then nothing starts.
        if (IsOpen) Detached.Run(() => Rise(_rise.LastUserClubProgression, _rise.UserClubProgression, CloseCancellationToken));
    }

    protected override async Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        // The caller's isInstant is not passed on: the base is told to close without haste in
        // either case.
        await base.OnCloseAsync(isInstant: false, token);
        // A Fill that closing cancels in its tween doesn't reach its own stop, so the ramp sound
        // is ended here as well.
        _sounds.Post("AUE_UI_REWARD_CLUBPROGRESSION_PROGRESSBAR_RAMP_STOP");
    }

    async Task Rise(UserClubProgression before, UserClubProgression now, CancellationToken token)
    {
        // With MockValue the old bar runs from 2 to 10 supporters, and the new one from 10 to 15
        // on its way to 30. A rise over several levels skips the bars between.
        await Fill(before.Id, before.SupportersCount, Needed(before.Id + 1), token);
        ShowLevel(now.Id);
        Spark.IsVisible = true;
        _sounds.Post("AUE_UI_REWARD_CLUBPROGRESSION_LEVELUP");
        Particles.Play(Bursts.Confetti, new(720, 1100));
        await _frames.Delay(PauseSeconds, token);
        if (now.SupportersCount > Needed(now.Id)) await Fill(now.Id, Needed(now.Id), now.SupportersCount, token);
    }

    async Task Fill(int id, int from, int to, CancellationToken token)
    {
        _sounds.Post("AUE_UI_REWARD_CLUBPROGRESSION_PROGRESSBAR_RAMP");
        await _frames.TweenAsync(from, to, TimeSpan.FromSeconds(FillSeconds), supporters => ShowSupporters(id, supporters), token: token);
        _sounds.Post("AUE_UI_REWARD_CLUBPROGRESSION_PROGRESSBAR_RAMP_STOP");
    }

    void ShowLevel(int id) => Level.SetTerm("ClubProgression/Level_Number", ("PARAM_VALUE", id + 1));

    /// <summary>
    /// Counts from the level's own threshold: 15 supporters at id 1, between 10 and 30, give "5 /
    /// 20" and a bar at 0.25. At the last entry total is 0, so the bar is full and nothing is
    /// divided by zero.
    /// </summary>
    void ShowSupporters(int id, double supporters)
    {
        var (gained, total) = (supporters - Needed(id), Needed(id + 1) - Needed(id));
        Bar.Value = total > 0 ? gained / total : 1;
        Progression.Text = total > 0 ? $"{(int)gained} / {total}" : Terms.Get("ClubProgression/Max_Level");
    }

    /// <summary>
    /// An id past the end takes the last entry, which lets callers ask for id + 1 at the top level.
    /// The list must not be empty.
    /// </summary>
    int Needed(int id) => _rise.ClubLevels[Math.Min(id, _rise.ClubLevels.Count - 1)].TotalNeededSupporters;
}
