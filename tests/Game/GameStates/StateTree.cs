/*
 * Stands in for the real game states in the router and service tests. A state's hooks all go
 * through Run, which notes the name in Log and then runs whatever a test has set for it through
 * the indexer. Tests compare the text from TakeLog with the order they expect.
 */
using Autofac;

namespace Velmora.Tests;

/// <summary>A small tree of states that notes each hook as it begins: root, below it Welcome, Login and Home; below Home the Menu and the Market with its Shop.</summary>
sealed class StateTree : IGameStateMap
{
    /// <summary>
    /// Keyed by hook and state, such as "enter Shop". A hook without an entry completes at once.
    /// </summary>
    readonly Dictionary<string, Func<CancellationToken, Task>> _hooks = [];

    public StateTree()
    {
        // Parents are created before their children, which take them in their initializers.
        Root = new(this, "Root");
        Root.Container = new ContainerBuilder().Build();
        Welcome = new(this, "Welcome") { Parent = Root };
        Login = new(this, "Login") { Parent = Root };
        Home = new(this, "Home") { Parent = Root };
        Menu = new(this, "Menu") { Parent = Home };
        Market = new(this, "Market") { Parent = Home };
        Shop = new(this, "Shop") { Parent = Market };
    }

    public List<string> Log { get; } = [];

    public State Root { get; }
    public State Welcome { get; }
    public State Login { get; }
    public State Home { get; }
    public State Menu { get; }
    public State Market { get; }
    public State Shop { get; }

    /// <summary>
    /// The order matters: the random router test picks states by index, so 5 asks for Market, and
    /// compares its results in this order.
    /// </summary>
    public State[] All => [Root, Welcome, Login, Home, Menu, Market, Shop];

    /// <summary>What the hook does, for example "enter Shop".</summary>
    public Func<CancellationToken, Task> this[string hook] { set => _hooks[hook] = value; }

    /// <summary>
    /// MainMenu is the one value whose name differs from its state. Others are matched by name, and
    /// a value without a state here throws.
    /// </summary>
    public VelmoraGameState GetState(EGameState state) => state switch
    {
        EGameState.MainMenu => Menu,
        _ => All.Single(known => known.ToString() == state.ToString()),
    };

    /// <summary>The hooks that began since the last call.</summary>
    public string TakeLog()
    {
        var log = string.Join(", ", Log);
        Log.Clear();
        return log;
    }

    Task Run(string hook, CancellationToken token)
    {
        // Noted before the hook runs, so one that throws or never ends is in the log too.
        Log.Add(hook);
        return _hooks.TryGetValue(hook, out var run) ? run(token) : Task.CompletedTask;
    }

    public sealed class State(StateTree tree, string name) : VelmoraGameState
    {
        public bool StaysLoaded { get; set; }

        /// <summary>
        /// The base property can only be read, so tests switch it through StaysLoaded.
        /// </summary>
        public override bool IsPersistent => StaysLoaded;

        public override string ToString() => name;

        public override void OnUpdate() => tree.Log.Add("update " + name);

        protected override Task OnLoadAsync(CancellationToken token) => tree.Run("load " + name, token);

        protected override Task OnEnterAsync(CancellationToken token) => tree.Run("enter " + name, token);

        protected override Task OnExitAsync(CancellationToken token) => tree.Run("exit " + name, token);

        protected override Task OnUnloadAsync(CancellationToken token) => tree.Run("unload " + name, token);
    }
}
