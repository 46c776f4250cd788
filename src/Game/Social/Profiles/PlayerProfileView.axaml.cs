/*
 * Shows one club's profile and, if it is the player's own, lets him swap its star cards.
 * OnInitializeAsync only stores the request; OnOpenAsync fetches the profile if none was given and
 * fills Header. A press on a star puts it in Outgoing and opens the swap, a pick from Collection
 * goes to Incoming, and Confirm writes the change to Header and sends the new ids to
 * SocialService. Closing calls the opener back and releases the cards.
 */
using R3;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Social;

/// <param name="CanEditProfile">It is the player's own.</param>
/// <param name="PlayerProfile">Without one it is fetched. A like changes this very object.</param>
public sealed record PlayerProfileViewInfo(string UserId, bool CanEditProfile, PlayerProfile? PlayerProfile = null, Action? CloseCallback = null);

/// <summary>A club's profile, over whatever screen is open. Another's can be liked; on his own the player exchanges his club stars.</summary>
public partial class PlayerProfileView : VelmoraBaseView<PlayerProfileViewInfo>
{
    [Inject] readonly SocialService _social = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    PlayerProfileViewInfo? _info;

    public PlayerProfileView()
    {
        InitializeComponent();
        Filters.Init(Collection);
        (Collection.Display, Collection.MinColumns) = (new(ShowBoostedStat: true), 4);
        Close.Click += (_, _) => Hide();
        Settings.Click += (_, _) => OnSettingsClicked();
        Header.CardClicked += StartSwapCard;
        Collection.CardClicked += StartSwapWithCard;
        Cancel.Click += (_, _) => CancelSwap();
        Confirm.Click += (_, _) => CompleteSwapCard();
    }

    /// <summary>Of the club with which the screen has opened. A call for another, while it is open, changes nothing.</summary>
    public bool CanEditProfile { get; private set; }

    protected override Task OnInitializeAsync(PlayerProfileViewInfo info, CancellationToken token)
    {
        _info = info;
        return Task.CompletedTask;
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        // Both are taken before anything is awaited, so a later request can't change them in the
        // middle of this opening.
        var (closing, info) = (CloseCancellationToken, _info!);
        Settings.IsVisible = CanEditProfile = info.CanEditProfile;
        Header.Classes.Set("editable", CanEditProfile);
        // a link may lead away
        _states.CurrentStateRp.DistinctUntilChanged().Skip(1).Subscribe(_ => Hide()).RegisterTo(closing);
        ShowLoading(true);
        // Started here but awaited only near the end, so the screen opens with its loading sign
        // while the profile is fetched.
        var opening = base.OnOpenAsync(token);
        var profile = info.PlayerProfile ?? await _social.GetPlayerProfile(info.UserId);
        // The screen may have closed during the fetch. Going on would fill Header after
        // OnCloseAsync has emptied it.
        if (closing.IsCancellationRequested) return;
        if (profile == null)
        {
            TinyLog.Error("PlayerProfileView:: Player profile is null");
            _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
            Hide();
            return;
        }
        Ground.Club = profile.Club?.CrestId ?? "";
        // Not awaited, because InitAsync ends only with the crest, and a slow picture should not
        // hold back the rest.
        Detached.Run(() => Header.InitAsync(profile));
        _sounds.Post("AUE_SOCIAL_OPENPROFILE");
        ShowLoading(false);
        await opening;
        _bus.Publish(new PlayerProfileViewedAnalyticEvent(profile.Username));
    }

    protected override async Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        Filters.Close();
        _info?.CloseCallback?.Invoke();
        await base.OnCloseAsync(isInstant, token);
        // Cards and crest are released only after the base has finished closing, so they don't
        // vanish from a screen still in sight.
        CloseSwap();
        Header.Dispose();
    }

    void Hide() => Detached.Run(() => _views.HideViewAsync(this));

    void ShowLoading(bool isLoading)
    {
        Loading.IsVisible = isLoading;
        Header.IsVisible = Ground.IsVisible = !isLoading;
        EditHint.IsVisible = !isLoading && CanEditProfile;
    }

    void OnSettingsClicked()
    {
        Detached.Run(() => _states.SetStateAsync(EGameState.Settings));
        Hide();
        Detached.Run(() => _views.HideViewFromLayerAsync(EViewLayer.Leaderboard));
    }

    void StartSwapCard(CardData card)
    {
        PlayerProfilePanel.SetCard(Outgoing, card);
        // While a swap is open, pressing another star only changes Outgoing; the list and the card
        // already chosen stay.
        if (Swap.IsVisible) return;
        ShowSwap(true);
        // Cards on the profile are left out by id, so none can end up in two slots: with A and B
        // shown and A to D owned, C and D are offered.
        Detached.Run(() => Collection.Init([.. _player.UserFootballers.ExceptBy(Header.CardIds, owned => owned.CardData.UserCardId)]));
    }

    void StartSwapWithCard(UserFootballer card)
    {
        _sounds.Post("AUE_UI_BUTTON_SUBS_ONPOINTERDOWN");
        ChooseIncoming(card);
        _sounds.Post("AUE_UI_BUTTON_SUBS_ONVALIDATE");
    }

    void CancelSwap()
    {
        // Goes back one step at a time: the first press gives up the chosen card, the next closes
        // the swap.
        if (Incoming.Card != null) ChooseIncoming(null);
        else CloseSwap();
    }

    void CompleteSwapCard()
    {
        if (Outgoing.Card?.CardData is not { } from || Incoming.Card?.CardData is not { } to) return;
        Header.ReplaceCard(from, to);
        _sounds.Post("AUE_UI_CARD_SELECTSUBPLAYER");
        _bus.Publish(new EditProfileAnalyticEvent("Star players", from.CardName, from.Edition, from.OverallRating, to.CardName, to.Edition, to.OverallRating));
        // CardIds is read after ReplaceCard, so the new card's id is sent in the place of the old
        // one.
        _social.SetUserProfileCards(Header.CardIds);
        CloseSwap();
    }

    /// <summary>
    /// Also runs when the screen closes, so it has to work when no swap is open.
    /// </summary>
    void CloseSwap()
    {
        ShowSwap(false);
        Outgoing.ReleaseCard();
        Collection.Clear();
    }

    void ShowSwap(bool isOpen)
    {
        // Done on opening and closing alike, so a swap begins with no card chosen and Confirm
        // disabled.
        ChooseIncoming(null);
        Header.Classes.Set("swapping", isOpen);
        // Escape steps back through the swap first
        Close.Classes.Set("back", !isOpen);
        Swap.IsVisible = isOpen;
        Light.IsVisible = !isOpen;
        EditHint.IsVisible = !isOpen && CanEditProfile;
    }

    /// <summary>
    /// Keeps Incoming, the mark in Collection and Confirm in step; null clears the choice in all
    /// three.
    /// </summary>
    void ChooseIncoming(UserFootballer? card)
    {
        if (card == null) Incoming.ReleaseCard();
        else PlayerProfilePanel.SetCard(Incoming, card.CardData);
        Collection.Mark(card);
        Confirm.IsEnabled = card != null;
    }
}
