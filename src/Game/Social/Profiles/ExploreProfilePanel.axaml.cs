/*
 * Keeps a sliding list of profiles and shows it through Cells. Initialize copies the page that
 * SocialService holds ready, and Cells calls CreateCell and Fill to show it. Fill starts
 * LoadMoreProfiles when the end is near, and Append adds the new page, trims the front and shows
 * the list again. Initialize must come before each visit and Close after it.
 */
using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Social;

/// <summary>A feed of profiles without end. It fetches the next page before the player gets there, and forgets what lies far behind him.</summary>
public partial class ExploreProfilePanel : UserControl
{
    const int THRESHOLD_BEFORE_LOADING_MORE_PROFILES = 10, MAX_PROFILES_COUNT = 100;

    [Inject] readonly SocialService _social = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>Another list for each visit.</summary>
    List<PlayerProfile> _profiles = [];
    bool _isLoading;
    int _highestIndex, _accountsSeen;

    public ExploreProfilePanel() => InitializeComponent();

    public IReadOnlyList<PlayerProfile> Profiles => _profiles;

    public void Initialize()
    {
        (_highestIndex, _accountsSeen, _isLoading, _profiles) = (-1, 0, false, [.. _social.InitialPlayerProfiles]);
        // the first page may have been lost
        (Loading.IsVisible, Empty.IsVisible) = (_profiles.Count == 0, false);
        Area.ScrollToHome();
        Cells.Show(_profiles, CreateCell, Fill);
        // Without a first page no cell is filled, so Fill would not ask for more.
        if (Loading.IsVisible) Detached.Run(LoadMoreProfiles);
    }

    public void Close()
    {
        _profiles = [];
        Cells.Clear();
        _bus.Publish(new ExploreProfilesAnalyticEvent(_accountsSeen));
    }

    PlayerProfilePanel CreateCell()
    {
        var cell = _instantiator.Instantiate<PlayerProfilePanel>();
        (cell.Focusable, cell.IsTabStop) = (true, false);
        cell.ClosedProfileView += OnClosedProfileView;
        return cell;
    }

    void Fill(PlayerProfilePanel cell, PlayerProfile profile)
    {
        // A cell that already shows this profile is not loaded again when the list is shown anew.
        if (cell.Profile != profile) Detached.Run(() => cell.InitAsync(profile));
        var index = _profiles.IndexOf(profile);
        if (index > _highestIndex) (_highestIndex, _accountsSeen) = (index, _accountsSeen + 1);
        // Of 30 profiles, index 20 leaves 10 and starts a fetch, while index 19 leaves 11 and does
        // not.
        if (!_isLoading && _profiles.Count - index <= THRESHOLD_BEFORE_LOADING_MORE_PROFILES) Detached.Run(LoadMoreProfiles);
    }

    async Task LoadMoreProfiles()
    {
        // Close and Initialize both put another list in the field, so a page that arrives after
        // either is recognised below and dropped.
        var visit = _profiles;
        _isLoading = true;
        var page = await _social.GetPlayerProfiles();
        if (visit != _profiles) return;
        if (page.Count > 0) Append(page);
        (_isLoading, Loading.IsVisible, Empty.IsVisible) = (false, false, _profiles.Count == 0);
    }

    void Append(List<PlayerProfile> page)
    {
        // some are on every page
        _profiles.AddRange(page.FindAll(profile => !_profiles.Exists(known => known.UserId == profile.UserId)));
        if (_profiles.Count - MAX_PROFILES_COUNT is > 0 and var dropped)
        {
            // With 112 profiles the first 12 go. The area is shifted by the top of place 12, read
            // before DropFirst takes those cells away.
            _profiles.RemoveRange(0, dropped);
            Area.Shift(-Cells.PlaceOf(dropped).Top);
            Cells.DropFirst(dropped);
        }
        Cells.Show(_profiles, CreateCell, Fill);
    }

    void OnClosedProfileView(PlayerProfile profile)
    {
        foreach (var cell in Cells.Children.OfType<PlayerProfilePanel>().Where(cell => cell.Profile == profile)) cell.UpdateData();
    }
}
