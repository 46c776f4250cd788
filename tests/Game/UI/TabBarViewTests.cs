using Autofac;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Interactivity;
using Avalonia.LogicalTree;
using R3;

namespace Velmora.Tests;

public sealed class TabBarViewTests
{
    readonly States _states = new();
    readonly BarsService _bars;
    readonly TabBarView _view = new();

    public TabBarViewTests()
    {
        _bars = new(_states);
        var services = new ContainerBuilder();
        services.RegisterInstance(new Frames(new HandClock()));
        services.RegisterInstance<IGameStateService>(_states);
        services.RegisterInstance(_bars);
        var bus = new Bus();
        services.RegisterInstance(bus);
        services.RegisterInstance(new PlayerManager(null!, null!, null!, null!, null!, null!, null!, bus));
        services.Build().InjectTree(_view);
        _ = _view.OpenAsync();
    }

    RadioButton[] Tabs => [.. _view.GetLogicalDescendants().OfType<RadioButton>()];

    bool IsShown => _view.Classes.Contains("shown");

    EGameState Lit => (EGameState)Tabs.Single(tab => tab.IsChecked == true).Tag!;

    [AvaloniaFact]
    public void Only_the_first_press_counts_until_its_change_has_ended_however_it_ends()
    {
        Press(EGameState.Shop);
        Press(EGameState.Squad);
        Assert.Equal([EGameState.Shop], _states.Asked);
        Assert.Equal(EGameState.Shop, Lit);

        _states.Change.SetException(new IOException());
        Press(EGameState.Shop);
        Assert.Equal([EGameState.Shop, EGameState.Shop], _states.Asked);
    }

    [AvaloniaFact]
    public void The_bar_goes_where_it_has_no_place_and_home_calls_it_back_itself()
    {
        _states.Set(EGameState.Squad);
        Assert.True(IsShown);

        _states.Set(EGameState.Settings);
        Assert.False(IsShown);
        Assert.Equal(EGameState.Squad, Lit);

        _states.Set(EGameState.MainMenu);
        Assert.False(IsShown);
        _bars.TabBarVisibility.Value = true;
        Assert.True(IsShown);
    }

    void Press(EGameState state)
    {
        var tab = Tabs.Single(tab => (EGameState)tab.Tag! == state);
        tab.IsChecked = true;
        tab.RaiseEvent(new RoutedEventArgs(Button.ClickEvent));
    }

    sealed class States : IGameStateService
    {
        readonly ReactiveProperty<EGameState> _current = new(default, null);

        public VelmoraGameState? CurrentState => null;
        public ReadOnlyReactiveProperty<EGameState> CurrentStateRp => _current;
        public List<EGameState> Asked { get; } = [];
        public TaskCompletionSource Change { get; } = new();

        public void Set(EGameState state) => _current.Value = state;

        public Task SetStateAsync(EGameState state, CancellationToken token = default)
        {
            Asked.Add(state);
            Set(state);
            return Change.Task;
        }
    }
}
