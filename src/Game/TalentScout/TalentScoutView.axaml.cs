/*
 * Shows the scout's cards and turns swipes, buttons and keys into requests to the service. A throw
 * blocks input at once, OnThrown passes it on when the flight is over, and the outcome comes back
 * as a bus event. Such work goes through Run, which counts what is under way in _running, shows
 * waiting news at the end and then frees input. ShowDeck copies the service's first card into
 * _currentFootballer, and FreeInput compares the two to catch a deal that changed meanwhile.
 * Controls are wired in OnInjected, the bus for each opening in Listen.
 */
using Avalonia;
using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Input;
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;
using Keys = Avalonia.Input.Key;

namespace Velmora.Game.TalentScout;

/// <summary>The scout's deck: right signs the card, left passes it, up gives it away. Whenever input is free, the card on the screen is the service's first.</summary>
public partial class TalentScoutView : VelmoraBaseView
{
    const string TALENT_SCOUT_KEY_PREFIX = "TalentScout/";

    [Inject] readonly TalentScoutService _scout = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly OnBoardingService _stories = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>
    /// Null while the deck is empty. It can lag behind the service's first card while input is
    /// blocked.
    /// </summary>
    Recommendation? _currentFootballer;
    /// <summary>
    /// Works started by Run and not yet ended, including those that another one has set off.
    /// </summary>
    int _running;

    public TalentScoutView() => InitializeComponent();

    /// <summary>From the moment a deed begins until its last consequence has been shown.</summary>
    bool BlockInput
    {
        get;
        // The card can be current only when input is free and there is a card, so
        // _currentFootballer must be up to date before this is set to false.
        set => (field, Card.IsCurrentCard) = (value, !value && _currentFootballer != null);
    }

    protected override void OnInjected()
    {
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        Timer.Format = left => ("TalentScout/TimeLeftNewCards", DataUtil.FormattedTimeLeftHourMin(left));
        ComeBack.Format = left => ("TalentScout/TimeLeftComeBack", DataUtil.FormattedTimeLeftHourMin(left));
        Card.InitSwap(Swipes);
        // Blocks from the throw itself, because Run starts only when the flight is over.
        Card.Thrown += () => BlockInput = true;
        Card.SwipeAnimCompleted += direction => Run(() => OnThrown(direction));
        // The buttons throw the card as a swipe would, so both take the same way through OnThrown.
        Recruit.Click += (_, _) => Throw(ESwipeDirection.Right);
        SendGift.Click += (_, _) => Throw(ESwipeDirection.Up);
        Skip.Click += (_, _) => Throw(ESwipeDirection.Left);
        Close.Click += (_, _) => _scout.OnCloseTalentScout();
        Assistant.Click += (_, _) => PlayTopDrop();
        // Not wired through OnPress: a note is open while input is blocked, and would otherwise
        // never close.
        CloseNote.Click += (_, _) => _noteRead.TrySetResult();
        OnPress(Info, () => _stories.StartOnBoardingAsync(EOnBoarding.TalentScout, forced: true));
        OnPress(GiftList, _scout.PopGiftListWithinTalentScoutGameStateScope);
        OnPress(Track.RewardTrack, OnOpenPointTooltip);
        OnPress(Track.TalentTokens, OnOpenTokenTooltip);
        OnPress(ResetPile, OnResetClicked);
        OnPress(UpgradeSlot, () => OnUpgradeSlot(withGems: false));
        OnPress(Refresh, OnRefreshClicked);
        OnPress(RefreshWithAd, OnRefreshWithAdButton);
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        (_bars.TabBarVisibility.Value, _bars.TopBarVisibility.Value, _bars.TopBarState.Value) = (false, true, BarsState.Scout);
        _bars.TopBarWalletContentState.Value = new(TopBarWalletState.TalentScout);
        // The check rests while the view is open; OnCloseAsync starts it again.
        _scout.StopEventStatusCheck();
        Listen();
        // Set before the deck is filled, so a deal event during the opening doesn't deal cards
        // early. The end of PlayIntro's run frees it.
        BlockInput = true;
        ShowDeck();
        // The cards are filled but unseen until DealNewCards, after the intro, sets the opacity to
        // 1.
        Swipes.Opacity = 0;
        await base.OnOpenAsync(token);
        _sounds.SetState("AUDIOSWITCH_BOOT", "LOADEDPLAYED");
        Run(PlayIntro);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        BlockInput = true;
        _scout.StartEventStatusCheck();
        return base.OnCloseAsync(isInstant, token);
    }

    /// <summary>Arrows lead to the button of their way, and Enter presses it: who leafs with them buys nothing.</summary>
    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        if (e.Handled) return;
        // Taken as handled first and given back in the last branch, so keys without a meaning here
        // travel on.
        e.Handled = true;
        // During brief feedback any key that reaches this point ends it, and an arrow then moves
        // no focus.
        if (Feedback.IsBrief) Feedback.End();
        else if (e.Key == Keys.Right) Recruit.Focus(NavigationMethod.Directional);
        else if (e.Key == Keys.Left) Skip.Focus(NavigationMethod.Directional);
        else if (e.Key == Keys.Up) SendGift.Focus(NavigationMethod.Directional);
        else e.Handled = false;
    }

    void Listen()
    {
        // Each subscription ends with this opening, so opening the view again doesn't handle an
        // event twice.
        var open = CloseCancellationToken;
        _bus.Subscribe<BuyTalentScoutEvent>(result => Run(() => OnBuyTalentScout(result))).RegisterTo(open);
        _bus.Subscribe<SendTalentScoutAsGiftEvent>(result => Run(() => OnSendTalentScoutAsGift(result))).RegisterTo(open);
        _bus.Subscribe<RejectTalentScoutEvent>(_ => Run(OnSkipTalentScout)).RegisterTo(open);
        _bus.Subscribe<AdsEvents.RewardedAdReceivedRewardEvent>(OnRewardedAdReceivedReward).RegisterTo(open);
        _bus.Subscribe<AdsEvents.GetAdsQueryEvent>(_ => UpdateTalentScoutAdButton()).RegisterTo(open);
        _bus.Subscribe<PlayerWalletUpdatedEvent>(_ => OnWalletUpdated()).RegisterTo(open);
        _bus.Subscribe<TalentScoutDealEvent>(_ => OnDealChanged()).RegisterTo(open);
        _bus.Subscribe<TalentScoutTrackEvent>(_ => OnTrackChanged()).RegisterTo(open);
    }

    void OnPress(Button button, Func<Task> work) => button.Click += (_, _) =>
    {
        // A press while input is blocked is dropped, not kept for later.
        if (!BlockInput) Run(work);
    };

    /// <summary>Input is blocked until this work, and any that it brings about, has ended. After it come the things that wait to be shown.</summary>
    void Run(Func<Task> work) => Detached.Run(async () =>
    {
        BlockInput = true;
        // A throw makes this 1, and the purchase event that arrives during it makes it 2.
        // Whichever ends first brings it back to 1, and the other one shows the news and frees
        // input at 0.
        _running++;
        try
        {
            await work();
            // Runs before the count falls, so input stays blocked while gifts and rewards are
            // shown.
            if (_running == 1) await ShowNews();
        }
        finally
        {
            // In the finally block, so work that throws also gives its count back. Once the view
            // is closed, input stays blocked.
            if (--_running == 0 && IsOpen) FreeInput();
        }
    });

    void FreeInput()
    {
        // Catches up with a deal that OnDealChanged passed over while input was blocked.
        if (_currentFootballer != _scout.FirstFootballer) DealNewCards();
        Track.UpdateRewardTracks();
        Track.UpdateWallet();
        // Last, because the setter looks at _currentFootballer, which a new deal may just have
        // changed.
        BlockInput = false;
    }

    void Throw(ESwipeDirection direction)
    {
        if (BlockInput) return;
        // the next card has another price: Enter pays none that the player hasn't walked to
        if (direction != ESwipeDirection.Left) Focus();
        Swipes.GoToDirection(direction);
    }

    Task OnThrown(ESwipeDirection direction)
    {
        // If the deal changed during the flight, the throw counts for nothing, and FreeInput deals
        // the cards that are now valid.
        if (!IsOpen || _currentFootballer != _scout.FirstFootballer) return Task.CompletedTask;
        if (direction == ESwipeDirection.Up) _sounds.Post("AUE_UI_TALENTSCOUT_SENDTOFRIEND");
        // Recruit shows the waiting for a pass to the left as well as for a signing.
        return (direction == ESwipeDirection.Up ? SendGift : Recruit).WhileBusy(() => _scout.OnSwipeAnimCompleted(direction));
    }

    void OnDealChanged()
    {
        if (!BlockInput) DealNewCards();
    }

    void OnTrackChanged()
    {
        if (!BlockInput) Track.UpdateRewardTracks();
    }

    /// <summary>What a deed has brought is shown when its feedback has gone.</summary>
    void OnWalletUpdated()
    {
        // Prices follow the wallet at once, even during a deed; the wallet on the track waits for
        // FreeInput.
        ShowPrices();
        if (!BlockInput) Track.UpdateWallet();
    }

    async Task PlayIntro()
    {
        await _stories.StartOnBoardingAsync(EOnBoarding.TalentScout);
        // The player may have left during the story.
        if (IsOpen) DealNewCards();
    }

    void ShowSkin()
    {
        // No event at all counts as an ordinary one.
        var isSpecial = _scout.CurrentTalentScoutEvent?.IsSpecial == true;
        Animator.Set("SpecialEvent", isSpecial);
        Title.SetTerm(isSpecial ? "TalentScout/Title_Special" : "TalentScout/Title");
        AssistantIcon.Source = Portrait.Source = NotePortrait.Source = Pictures.Portrait(TalentScoutOnboardingPopup.Narrator(isSpecial));
    }

    /// <summary>After a card has left, the one behind it is the first.</summary>
    void ShowNextCard()
    {
        // Comes before the reset, so the card that is reset already holds the next footballer.
        ShowDeck();
        Detached.Run(Card.ResetCard);
        PlayTopDrop();
    }

    void DealNewCards()
    {
        ShowDeck();
        Swipes.Opacity = 1;
        // With an empty deck there is nothing to deal, and ShowDeck has already put the other
        // offers in its place.
        if (_currentFootballer == null) return;
        _sounds.Post("AUE_UI_TALENTSCOUT_CARDSDROP");
        Detached.Run(Card.Deal);
        PlayTopDrop();
    }

    void ShowDeck()
    {
        ShowSkin();
        _scout.UpdateRecommendationSeen();
        var card = _currentFootballer = _scout.FirstFootballer;
        WithCards.IsVisible = Swipes.IsVisible = Skip.IsVisible = SendGift.IsVisible = Recruit.IsVisible = card != null;
        Card.IsTopDrop = Assistant.IsEnabled = card?.IsTopDrop == true;
        // the keys still stop there, so that the same ones lead to the other two ways
        SendGift.Classes.Set("locked", Card.IsTopDrop);
        Animator.Set("SpecialCard", Card.IsTopDrop);
        // Must come before the light below, which takes its colour from the card created here.
        Fill(Card.Front, card);
        Fill(Card.Behind, _scout.NextFootballer);
        Light.IsVisible = card != null;
        if (card != null)
        {
            Light.Show(RevealStyle.Of(Card.Front.Card!.CardData!).Color, glow: 0.55, rays: card.IsTopDrop ? 1 : 0);
            Message.SetTerm(TALENT_SCOUT_KEY_PREFIX + card.RecommendationMessage);
            Recruit.Text = Terms.Get(card.IsTopDrop ? "TalentScout/Recruit" : "TalentScout/BuyCard");
        }
        var all = _scout.AmountOfRecommendations;
        // Counts the card on the screen as well: with 10 recommendations and 7 pending, it is 10 -
        // 7 + 1, the fourth.
        Counter.SetTerm("TalentScout/CardCount", ("PARAM_VALUE", all - _scout.PendingCardDrop.Count + 1), ("AMOUNT_VALUE", all));
        GiftCount.Text = $"{_scout.SentGifts.Count}";
        Timer.Init(_scout.DropEndTime);
        ComeBack.Init(_scout.DropEndTime);
        ShowEmptyDeck();
        ShowPrices();
        UpdateTalentScoutAdButton();
        Track.UpdateRewardTracks();
        Track.UpdateWallet();
    }

    void Fill(CardHolderComponent holder, Recommendation? card)
    {
        if (card == null)
        {
            holder.ReleaseCard();
            return;
        }
        var data = card.CardData.ConvertToCardData();
        data.ApplicableCollectionSetIds = card.ApplicableCollectionSetIds ?? [];
        var widget = holder.CreateCard(data, GameConstants.Cards.BEAUTY_CARD);
        // With no league codes the card gets no icon; otherwise the first code leads and the whole
        // list goes along.
        if (_leagues.GetAllValidLeagueFlagCodes(new() { CardData = data }) is [var first, ..] codes) widget.ShowLeagueTierIcon(first, codes);
    }

    void PlayTopDrop()
    {
        // Callers needn't check the card, but ShowDeck must have run first, since it sets this
        // flag.
        if (!Card.IsTopDrop) return;
        _sounds.Post("AUE_UI_TALENTSCOUT_TYPOGRAPHY");
        Card.Front.Card?.StartCardShineAnim();
        // One burst at each edge of the card: a width of 300 gives -150 and 150 from the light's
        // middle, both 200 higher.
        foreach (var edge in new[] { -Card.Width / 2, Card.Width / 2 }) Particles.Play(Bursts.Sparks, Light.MiddleIn(Particles) + new Point(edge, -200));
        Detached.Run(() => Animator.PlayAsync("TopDrop", Durations.Reveal));
        Detached.Run(() => _frames.TweenAsync(-30, 0, Durations.Feast, turn => Light.Turn = turn, new CubicEaseOut(), CloseCancellationToken));
    }
}
