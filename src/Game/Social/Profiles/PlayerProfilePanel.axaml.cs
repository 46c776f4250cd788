/*
 * Draws one club's profile and can be used for one club after another. InitAsync first gives back
 * what the last club held, then fills texts and card slots, and waits for the crest at the end.
 * Profile tells which club is shown now and decides whether a late crest is still wanted. A like
 * changes the profile object itself, is drawn by UpdateData and then goes to SocialService.
 */
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Media.Imaging;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Social;

/// <summary>A club with its numbers and its star players: a cell of the feed, or with the class <c>large</c> the profile's screen.</summary>
public partial class PlayerProfilePanel : UserControl, IDisposable
{
    const int SmallCrest = 256;

    [Inject] readonly SocialService _social = null!;
    [Inject] readonly CacheService _cache = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    readonly List<CardHolderComponent> _slots = [];
    /// <summary>
    /// The crest held from the cache, which ShowCrest unloads once another takes its place.
    /// </summary>
    Bitmap? _crest;

    public PlayerProfilePanel()
    {
        InitializeComponent();
        Open.Click += (_, _) => Detached.Run(OnProfileClicked);
        Like.Click += (_, _) => OnLikeClicked();
        foreach (var button in Slots.Children.Cast<Button>())
        {
            var slot = (CardHolderComponent)button.Content!;
            _slots.Add(slot);
            // Only a visible button can be pressed, and InitAsync hides those whose slot has no
            // card.
            button.Click += (_, _) => CardClicked?.Invoke(slot.Card!.CardData!);
        }
    }

    /// <summary>Only with the class <c>editable</c>.</summary>
    public event Action<CardData>? CardClicked;

    /// <summary>The screen that this cell has opened has closed. The cell may show another club by now.</summary>
    public event Action<PlayerProfile>? ClosedProfileView;

    public PlayerProfile? Profile { get; private set; }

    /// <summary>
    /// In the order of the slots. Empty slots are left out, so there may be fewer ids than slots.
    /// </summary>
    public List<string> CardIds => [.. _slots.Select(slot => slot.Card?.CardData?.UserCardId).OfType<string>()];

    bool IsLarge => Classes.Contains("large");

    /// <summary>Shows a card as profiles do, without the owner's marks.</summary>
    public static void SetCard(CardHolderComponent slot, CardData card) => slot.CreateCard(card).SetData(card, showXpIcon: false, showBoostedStat: false);

    /// <summary>Ends when the crest is there; all else is shown at once.</summary>
    public async Task InitAsync(PlayerProfile profile)
    {
        // Must come before Profile is set, because Dispose sets it to null. It also empties the
        // slots that the new club may not fill.
        Dispose();
        Profile = profile;
        ClubName.Text = profile.Club?.Name;
        Level.SetTerm("Social/Profile/ClubLevel", ("PARAM_VALUE", profile.ClubProgression?.Level ?? 1));
        CardCount.SetTerm("Social/Profile/Cards", ("PARAM_VALUE", DataUtil.ToAmountText(profile.CardCount)));
        Sets.SetTerm("Social/Profile/Sets", ("PARAM_VALUE", profile.CompletedSetsCount));
        UpdateData();
        // Zip stops at the shorter side: with three cards for five slots the last two stay empty,
        // and the next line hides their buttons.
        foreach (var (slot, card) in _slots.Zip(profile.TopCards)) SetCard(slot, card);
        foreach (var slot in _slots) ((Button)slot.Parent!).IsVisible = slot.Card != null;

        var crest = await _cache.LoadTextureFromUrl(profile.Club?.CrestUrl, IsLarge ? null : SmallCrest);
        // the cell may have been given to another club meanwhile
        if (Profile == profile) ShowCrest(crest);
        else _cache.UnloadTexture(crest);
    }

    /// <summary>Shows the likes as the profile has them now.</summary>
    public void UpdateData()
    {
        if (Profile == null) return;
        Likes.SetTerm("Social/Profile/Likes", ("PARAM_VALUE", DataUtil.ToAmountText(Profile.Likes)));
        Like.IsEnabled = !Profile.AlreadyLiked;
        Like.Classes.Set("icon", !IsLarge);
        Like.Classes.Set("primary", IsLarge && Like.IsEnabled);
        Like.Classes.Set("secondary", IsLarge && !Like.IsEnabled);
    }

    public void ReplaceCard(CardData outgoing, CardData incoming)
    {
        // The new card takes the old one's slot, so the order of CardIds is kept. If no slot holds
        // the outgoing card, nothing happens.
        if (_slots.Find(slot => slot.Card?.CardData?.UserCardId == outgoing.UserCardId) is { } slot) SetCard(slot, incoming);
    }

    /// <summary>Gives cards and crest back.</summary>
    public void Dispose()
    {
        Profile = null;
        Heart.Classes.Remove("Pressed");
        foreach (var slot in _slots) slot.ReleaseCard();
        ShowCrest(null);
    }

    protected override void OnGotFocus(FocusChangedEventArgs e)
    {
        base.OnGotFocus(e);
        // Focus that lands on the panel itself goes on to Open, while focus on a button inside it
        // stays there.
        if (e.Source == this) Open.Focus(e.NavigationMethod);
    }

    void ShowCrest(Bitmap? crest)
    {
        Crest.Source = crest;
        // The image has let go of the old crest by now, so it can be unloaded. The same crest
        // shown again is kept.
        if (_crest != null && _crest != crest) _cache.UnloadTexture(_crest);
        _crest = crest;
    }

    Task OnProfileClicked() => Profile is not { } profile ? Task.CompletedTask : Open.WhileBusy(() =>
        _views.ShowViewAsync(EViewKey.PlayerProfile, new PlayerProfileViewInfo(profile.UserId, CanEditProfile: false, profile, () => ClosedProfileView?.Invoke(profile))));

    void OnLikeClicked()
    {
        // A second press finds the profile already liked and ends here, so a like counts once.
        if (Profile is not { AlreadyLiked: false } profile) return;
        _sounds.Post("AUE_UI_TALENTSCOUT_SENDTOFRIEND");
        Heart.Classes.Add("Pressed");
        (profile.AlreadyLiked, profile.Likes) = (true, profile.Likes + 1);
        UpdateData();
        // Comes after the change above, because the service may hold this very object in its
        // waiting page and skips profiles already liked. In the other order 7 likes would become 9
        // instead of 8.
        _social.LikePlayerProfile(profile.UserId);
        _bus.Publish(new ExploreProfileInteractionAnalyticEvent(profile.Username, "Like", profile.Likes, FollowsCount: 0));
    }
}
