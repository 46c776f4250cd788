/*
 * Explains the squad screen while other input is blocked. OnOpenAsync takes the block and shows
 * the first page, or the one page of a single part. Buttons, arrow keys and swipes turn pages
 * through ShowPage. Next on the last page, Escape on the first and the Confirm button all end in
 * Finish, which gives input back and calls the opener, who then closes the view. _isBlocking is
 * true from opening until that release and lets it happen only once.
 */
using Avalonia.Input;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.UI;
using Keys = Avalonia.Input.Key;

namespace Velmora.Game.Squad;

/// <summary>An explanation of the squad screen was shown, or the player has asked for more of it.</summary>
/// <param name="PageIndex">0 for an explanation without pages.</param>
public readonly record struct SendOnBoardingSquadViewData(int ViewState, int PageIndex, bool IsTellMeMore);

/// <summary>Explains the squad screen in four pages, or one of its parts in one. Who opens it also closes it, when it calls back.</summary>
public partial class OnBoardingSquadView : VelmoraBaseView<OnBoardingSquadView.Info>, IDisposable
{
    /// <summary>
    /// Pages count from 1. Traits and reserve are pages 2 and 4 of the same four, so these numbers
    /// must change together with Titles.
    /// </summary>
    const int MAX_PAGE = 4, TRAIT_INDEX = 2, RESERVE_INDEX = 4;

    static readonly string[] Titles = ["SquadsMenu/Title", "SquadsMenu/Traits", "SquadsMenu/Onboarding/Stats", "SquadsMenu/Reserve"];

    [Inject] readonly SquadService _squadService = null!;
    [Inject] readonly InputService _input = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    Info _info = null!;
    /// <summary>
    /// From 1 to MAX_PAGE when there are pages, and 0 for the explanation of a single part.
    /// </summary>
    int _pageIndex;
    /// <summary>
    /// True while this view holds the input block.
    /// </summary>
    bool _isBlocking;

    public OnBoardingSquadView()
    {
        InitializeComponent();
        Next.Click += (_, _) => OnNextClicked();
        Previous.Click += (_, _) => OnPreviousClicked();
        Confirm.Click += (_, _) => Finish();
        MoreInfo.Click += (_, _) => OnMoreInfoClicked();
        MoreInfoBack.Click += (_, _) => Tooltip.IsVisible = false;
        Swipes.Swiped += OnSwiped;
    }

    /// <summary>
    /// The numbers are published as ViewState, so renumbering would change what is reported.
    /// </summary>
    public enum State
    {
        Squad = 0,
        Reserve = 1,
        Trait = 2,
        League = 3,
    }

    bool HasPages => _info.State is State.Squad or State.League;

    /// <summary>The explanation of one part is that part's page.</summary>
    int ShownPage => _info.State switch { State.Trait => TRAIT_INDEX, State.Reserve => RESERVE_INDEX, _ => _pageIndex };

    /// <summary>
    /// Gives input back even if the view goes without being closed; after an earlier release it
    /// does nothing.
    /// </summary>
    public void Dispose() => ReleaseInput();

    protected override Task OnInitializeAsync(Info args, CancellationToken token)
    {
        _info = args;
        return Task.CompletedTask;
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        _isBlocking = true;
        _input.SetInputBlock(true);
        Paging.IsVisible = Dots.IsVisible = HasPages;
        (Confirm.IsVisible, Tooltip.IsVisible) = (!HasPages, false);
        // With 0, ShownPage falls back on the part's own page: Trait shows page 2, while the
        // message below reports page 0.
        ShowPage(HasPages ? 1 : 0);
        Tell(isTellMeMore: false);
        _sounds.Post("AUE_UI_GLOBAL_SECONDARYTUTORIAL_POPIN");
        ShowTeam();
        await base.OnOpenAsync(token);
        // Without the focus the arrow keys and Escape might not reach OnKeyDown.
        Focus();
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        ReleaseInput();
        return base.OnCloseAsync(isInstant, token);
    }

    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        // before the first page lies the way out
        if (e is { Handled: false, Key: Keys.Escape } && _pageIndex == 1 && !Tooltip.IsVisible)
        {
            e.Handled = true;
            Leave();
        }
        if (e.Handled || !HasPages || Tooltip.IsVisible || e.Key is not (Keys.Left or Keys.Right)) return;
        e.Handled = true;
        if (e.KeyIn(this) == Keys.Right) OnNextClicked();
        else OnPreviousClicked();
    }

    void ShowTeam()
    {
        var stats = _squadService.GetSquadTeamStats();
        Overall.Set(stats.TeamOvr);
        OverallOfStats.Set(stats.TeamOvr);
        Attack.Set(stats.TeamAtk);
        Defense.Set(stats.TeamDef);
        Possession.Set(stats.TeamPos);
        Pressing.Set(stats.TeamPre);
        TraitCount.Text = _squadService.GetTraits().ToString();
    }

    void ShowPage(int pageIndex)
    {
        _pageIndex = pageIndex;
        Animator.Set("Page", ShownPage);
        Title.SetTerm(Titles[ShownPage - 1]);
        // League differs from Squad only in the text of its first page; its page 3 uses Page3 like
        // the others.
        Explanation.SetTerm(_info.State == State.League && ShownPage == 1 ? "SquadsMenu/Onboarding/LeaguePage1" : $"SquadsMenu/Onboarding/Page{ShownPage}");
        Previous.IsEnabled = pageIndex > 1;
        Next.Content = Terms.Get(pageIndex == MAX_PAGE ? "Common/GotIt" : "Common/Next");
        // Dots count from 0, so page 3 marks the dot at index 2. Page 0 marks none.
        foreach (var (index, dot) in Dots.Children.Index()) dot.Classes.Set("present", index + 1 == pageIndex);
    }

    void OnNextClicked()
    {
        if (_pageIndex < MAX_PAGE) ShowPage(_pageIndex + 1);
        else Leave();
    }

    void Leave()
    {
        // Finish is false once input has been released, so a repeated press makes no second sound.
        if (Finish()) _sounds.Post("AUE_UI_GLOBAL_SECONDARYTUTORIAL_POPOUT");
    }

    /// <summary>
    /// Stops at page 1: going back from there shows it again and does not leave.
    /// </summary>
    void OnPreviousClicked() => ShowPage(Math.Max(1, _pageIndex - 1));

    void OnSwiped(ESwipeDirection? direction)
    {
        // Only Squad turns its pages by swipe; League has the buttons and the arrow keys.
        if (_info.State != State.Squad || Tooltip.IsVisible) return;
        if (direction == ESwipeDirection.Left) OnNextClicked();
        else if (direction == ESwipeDirection.Right) OnPreviousClicked();
    }

    void OnMoreInfoClicked()
    {
        TooltipDescription.SetTerm($"SquadsMenu/Onboarding/Tooltip{ShownPage}");
        Tooltip.IsVisible = true;
        Tell(isTellMeMore: true);
    }

    void Tell(bool isTellMeMore) => _bus.Publish(new SendOnBoardingSquadViewData((int)_info.State, _pageIndex, isTellMeMore));

    /// <summary>False for a second press.</summary>
    bool Finish()
    {
        if (!_isBlocking) return false;
        // Released before the callback, so that whatever the opener starts there finds input free.
        ReleaseInput();
        _info.CompletedCallback?.Invoke();
        return true;
    }

    void ReleaseInput()
    {
        // Lifts only a block that this view has set. Closing after Finish therefore leaves alone
        // one that something else has set since.
        if (_isBlocking) _input.SetInputBlock(false);
        _isBlocking = false;
    }

    public sealed record Info(State State, Action? CompletedCallback = null);
}
