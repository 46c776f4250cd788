/*
 * Opens a TabBarView on hand-made services and checks which tab is lit, when the bar is shown and
 * which screens it asks for. The constructor injects the view from a container and opens it. Tests
 * then act through three channels: Press for the tabs, States for the current screen, and the bus
 * for purchases and popups. States records each request and keeps its change pending until the
 * test ends it, which makes overlapping presses testable.
 */
using System.Runtime.CompilerServices;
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
    readonly Bus _bus = new();
    readonly ShopService _shop;
    readonly BarsService _bars;
    readonly TabBarView _view = new();

    public TabBarViewTests()
    {
        _bars = new(_states);
        // Only the states, the preference store and the bus are real here; a test that leads the
        // shop into its other dependencies would meet null.
        _shop = new(null!, null!, null!, null!, _states, null!, null!, null!, new PreferenceStore(""), null!, null!, _bus);
        var services = new ContainerBuilder();
        services.RegisterInstance(new Frames(new HandClock()));
        services.RegisterInstance<IGameStateService>(_states);
        services.RegisterInstance(_bars);
        services.RegisterInstance(_bus);
        // The container is told not to dispose the shop, since it was built with mostly null
        // parts.
        services.RegisterInstance(_shop).ExternallyOwned();
        services.RegisterInstance(new PlayerManager(null!, null!, null!, null!, null!, null!, null!, null!, null!, null!, _bus));
        services.RegisterInstance(new CollectionService(null!, null!, null!, null!, _bus));
        services.RegisterInstance(new FtueAsset());
        services.RegisterInstance(new SupportSdkEventsListener());
        services.RegisterInstance(ViewCalls.Create());
        services.RegisterInstance(new DesktopService(null!, null!, null!, null!));
        // The chat address is given because the menu test expects a visible Chat button.
        services.RegisterInstance(new NetworkSettings(new Dictionary<BackEndEndpointType, Uri>(), "https://chat.test/join"));
        // No constructor has run on this player, so it may be injected but not used, and the
        // container must not dispose it.
        services.RegisterInstance(Unused<SoundPlayer>()).ExternallyOwned();
        services.Build().InjectTree(_view);
        _ = _view.OpenAsync();
    }

    RadioButton[] Tabs => [.. _view.GetLogicalDescendants().OfType<RadioButton>()];

    bool IsShown => _view.Classes.Contains("shown");

    /// <summary>
    /// Single throws when no tab or more than one is checked, so reading Lit also checks that
    /// exactly one is lit.
    /// </summary>
    EGameState Lit => (EGameState)Tabs.Single(tab => tab.IsChecked == true).Tag!;

    [AvaloniaFact]
    public void Only_the_first_press_counts_until_its_change_has_ended_however_it_ends()
    {
        Press(EGameState.Shop);
        // The first change is still pending, so this press must not reach States. Press has
        // already checked the Squad tab, so the view also has to put the light back on Shop.
        Press(EGameState.Squad);
        Assert.Equal([EGameState.Shop], _states.Asked);
        Assert.Equal(EGameState.Shop, Lit);

        // A failed change frees the bar just as a finished one would; otherwise one failed load
        // would lock the tabs for good.
        _states.Change.SetException(new IOException());
        Press(EGameState.Squad);
        Assert.Equal([EGameState.Shop, EGameState.Squad], _states.Asked);
    }

    [AvaloniaFact]
    public void The_tab_of_the_present_screen_does_not_load_it_again()
    {
        // Set changes the screen without recording a request, so Asked stays empty unless the
        // press itself asks.
        _states.Set(EGameState.Shop);
        Press(EGameState.Shop);

        Assert.Empty(_states.Asked);
    }

    [AvaloniaFact]
    public void A_purchase_hides_the_bar_unless_the_popup_that_sells_all_cards_decides()
    {
        _states.Set(EGameState.Shop);
        _bus.Publish(new TransactionTakingPlaceEvent(true));
        Assert.False(IsShown);
        _bus.Publish(new TransactionTakingPlaceEvent(false));
        Assert.True(IsShown);

        // While this flag is set, the end of a transaction no longer brings the bar back; only the
        // popup's own closing message does.
        _shop.IsInAllCardsPopup = true;
        _bus.Publish(new SellAllCardsPopupEvent(true));
        _bus.Publish(new TransactionTakingPlaceEvent(false));
        Assert.False(IsShown);
        _bus.Publish(new SellAllCardsPopupEvent(false));
        Assert.True(IsShown);
    }

    [AvaloniaFact]
    public void The_menu_offers_the_chat_of_a_build_that_has_one_and_closes_with_any_change_of_screen()
    {
        var menu = _view.GetLogicalDescendants().OfType<MoreMenu>().Single();
        menu.IsOpen = true;
        Assert.True(menu.FindControl<Button>("Chat")!.IsVisible);

        _states.Set(EGameState.MainMenu);
        Assert.False(menu.IsOpen);
    }

    [AvaloniaFact]
    public void The_bar_goes_where_it_has_no_place_and_home_calls_it_back_itself()
    {
        _states.Set(EGameState.Squad);
        Assert.True(IsShown);

        _states.Set(EGameState.Settings);
        Assert.False(IsShown);
        // The Settings screen leaves the light on the last tab, Squad, while the bar is hidden.
        Assert.Equal(EGameState.Squad, Lit);

        _states.Set(EGameState.MainMenu);
        // Arriving at the main menu is not enough to show the bar; it waits for TabBarVisibility
        // to be set.
        Assert.False(IsShown);
        _bars.TabBarVisibility.Value = true;
        Assert.True(IsShown);
    }

    /// <summary>
    /// Raising Click alone does not check a radio button, so the check is set first, in the order
    /// of a real click.
    /// </summary>
    void Press(EGameState state)
    {
        var tab = Tabs.Single(tab => state.Equals(tab.Tag));
        tab.IsChecked = true;
        tab.RaiseEvent(new RoutedEventArgs(Button.ClickEvent));
    }

    /// <summary>
    /// Gives an object whose fields all hold default values, for a dependency that must exist but
    /// is not called.
    /// </summary>
    static T Unused<T>() => (T)RuntimeHelpers.GetUninitializedObject(typeof(T));

    sealed class States : IGameStateService
    {
        /// <summary>
        /// With a null comparer, R3 notifies on every assignment, so setting the present state
        /// again still reaches the view.
        /// </summary>
        readonly ReactiveProperty<EGameState> _current = new(default, null);

        public VelmoraGameState? CurrentState => null;
        public ReadOnlyReactiveProperty<EGameState> CurrentStateRp => _current;
        public List<EGameState> Asked { get; } = [];
        public TaskCompletionSource Change { get; } = new();

        public void Set(EGameState state) => _current.Value = state;

        /// <summary>
        /// The state changes at once, but the returned task ends only when the test completes
        /// Change. All calls share that one source, so after it has ended later calls return a
        /// finished task.
        /// </summary>
        public Task SetStateAsync(EGameState state, CancellationToken token = default)
        {
            Asked.Add(state);
            Set(state);
            return Change.Task;
        }
    }
}
