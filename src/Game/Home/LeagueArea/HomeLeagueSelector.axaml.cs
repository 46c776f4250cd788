using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Home;

/// <summary>Home's carousel has come to another league.</summary>
public readonly record struct HomeLeagueSelectedEvent(HomeLeagueElement Element);

/// <summary>The leagues of a region as a strip of cards that snaps on one. It never rests on a league that only a club level can open.</summary>
public partial class HomeLeagueSelector : UserControl, IInjected, IDisposable
{
    /// <summary>From one card's middle to the next.</summary>
    const double Step = 704;

    /// <summary>How much smaller and fainter a card is one step from the middle.</summary>
    const double Shrink = 0.2, Fade = 0.25;

    /// <summary>In cards: the way that makes a swipe count, and how far the strip gives beyond its ends.</summary>
    const double SwipeWay = 0.3, Give = 0.15;

    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly List<HomeLeagueElement> _elements = [];

    IDisposable? _subscription;
    CancellationTokenSource _gliding = new();
    int _maxValidIndex = -1;
    int _snapIndex = -1;

    /// <summary>The index that stands in the middle; between two while the strip moves.</summary>
    double _position;

    public HomeLeagueSelector()
    {
        InitializeComponent();
        Swipes.Swiping += way => Pull(_snapIndex - way.X * SwipeWay);
        Swipes.Swiped += LetGo;
    }

    /// <summary>Told before the strip snaps on the card.</summary>
    public event Action<HomeLeagueElement>? OnLeagueClickedEvent;

    public IReadOnlyList<HomeLeagueElement> Elements => _elements;

    public HomeLeagueElement? Snapped => _elements.ElementAtOrDefault(_snapIndex);

    public void OnInjected() => _subscription = _bus.Subscribe<LeagueUpgraded>(_ => _elements.ForEach(element => element.Refresh()));

    public void Dispose()
    {
        _subscription?.Dispose();
        _gliding.Cancel();
    }

    /// <summary>Snaps on the league, or on the first when it isn't among them.</summary>
    public void Init(string regionId, int leagueId)
    {
        Skeleton.Detach();
        Row.IsVisible = true;
        foreach (var element in _elements) element.Destroy();
        _elements.Clear();
        Strip.Children.Clear();
        Pips.Children.Clear();
        _snapIndex = -1;
        var now = _time.GetServerTime();
        // the map doesn't show an event's league: while it can be played, it comes to every region
        var events = _leagues.Config.Leagues.Where(league => league.IsWithinWindow(now) && _leagues.IsLeagueUnlocked(league));
        var leagues = HomeLeagueRules.Line(events.Union(_leagues.Config.FindRegionConfig(regionId)?.Leagues ?? []), _leagues.IsLeagueUnlocked, _player.GetFtueCompletionStatus());
        leagues.ForEach(Add);
        _maxValidIndex = leagues.TakeWhile(league => _leagues.IsLeagueUnlocked(league) || league.LeagueStartTime != null).Count() - 1;
        var index = leagues.FindIndex(league => league.Id == leagueId);
        if (index < 0 || index > _maxValidIndex) index = 0;
        Place(index);
        SnapOnIndex(index);
    }

    /// <summary>To the next league, or with -1 to the one before.</summary>
    public void Turn(int by) => SnapOnIndex(_snapIndex + by);

    void Add(LeagueConfig league)
    {
        var element = _instantiator.Instantiate<HomeLeagueElement>();
        var isNew = _leagues.LastUnlockedLeagueId == league.Id && _leagues.IsLeagueUnlocked(league);
        if (isNew) _leagues.LastUnlockedLeagueId = -1;
        element.Init(league, playUnlocked: isNew);
        element.Click += (_, _) => OnLeagueClicked(element);
        element.Pip.Click += (_, _) => OnLeagueClicked(element);
        _elements.Add(element);
        // the button keeps its own transform for presses
        Strip.Children.Add(new Decorator { Child = element });
        Pips.Children.Add(element.Pip);
    }

    void OnLeagueClicked(HomeLeagueElement element)
    {
        OnLeagueClickedEvent?.Invoke(element);
        SnapOnIndex(_elements.IndexOf(element));
    }

    void Pull(double position)
    {
        _gliding.Cancel();
        Place(Math.Clamp(position, -Give, _elements.Count - 1 + Give));
    }

    /// <summary>A swipe that counts turns at least one card.</summary>
    void LetGo(ESwipeDirection? direction)
    {
        var nearest = (int)Math.Round(_position);
        if (direction != null && nearest == _snapIndex) nearest += direction == ESwipeDirection.Left ? 1 : -1;
        SnapOnIndex(Math.Max(0, Math.Min(nearest, _maxValidIndex)));
    }

    void SnapOnIndex(int index)
    {
        if (index < 0 || index > _maxValidIndex) return;
        _gliding.Cancel();
        _gliding = new();
        if (_position != index) Detached.Run(() => _frames.TweenAsync(_position, index, Durations.Move, Place, new CubicEaseOut(), _gliding.Token));
        if (index == _snapIndex) return;
        _snapIndex = index;
        foreach (var element in _elements) element.Pip.Classes.Set("snapped", element == Snapped);
        _bus.Publish(new HomeLeagueSelectedEvent(_elements[index]));
    }

    void Place(double position)
    {
        _position = position;
        foreach (var (index, element) in _elements.Index())
        {
            var (frame, away) = ((Control)element.Parent!, index - position);
            var far = Math.Min(1, Math.Abs(away));
            (frame.IsVisible, frame.Opacity) = (Math.Abs(away) < 2, 1 - Fade * far);
            frame.RenderTransform = new MatrixTransform(new(1 - Shrink * far, 0, 0, 1 - Shrink * far, away * Step, 0));
        }
    }
}
