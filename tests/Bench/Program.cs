using Velmora.Desktop;
using Velmora.Tests;

// Prints what the present build costs. "start", "tabs", "cards", "scroll", "drag", "duel", "reveal", "match", "season", "memory", "boards" and "server" choose one of them.
Memory.GiveBack();
using var screen = VirtualScreen.Start();
if (args is [] or ["start"]) await StartBench.Run();
if (args is [] or ["tabs"]) await TabsBench.Run();
if (args is [] or ["cards"]) await WindowBench.Run("cards");
if (args is [] or ["scroll"]) await ScrollBench.Run();
if (args is [] or ["drag"]) await DragBench.Run();
if (args is [] or ["album"]) await AlbumBench.Run();
if (args is [] or ["duel"]) await DuelBench.Run();
if (args is [] or ["reveal"]) await RevealBench.Run();
if (args is [] or ["match"]) await MatchBench.Run();
if (args is [] or ["season"]) await SeasonBench.Run();
if (args is [] or ["season"]) await MemoryBench.Run("seasons");
if (args is [] or ["memory"]) await MemoryBench.Run("matches");
if (args is [] or ["server"]) await ServerBench.Run();
if (args is [] or ["boards"]) await BoardsBench.Run();
if (args is ["cards", "here", _]) WindowBench.RunHere(CardsBench.Measure);
if (args is ["tabs", "here", var data]) WindowBench.RunHere(() => TabsBench.Measure(data));
if (args is ["match", "here", _]) await MatchBench.RunHere();
if (args is ["season", "here", _]) await SeasonBench.RunHere();
if (args is [("matches" or "seasons") and var played, "here", var folder]) WindowBench.RunHere(() => MemoryBench.Measure(played, folder));
screen?.Kill();
