using Velmora.Tests;

// Prints what the present build costs. "start", "server", "cards" and "scroll" choose one of them.
if (args is [] or ["start"]) await StartBench.Run();
if (args is [] or ["server"]) await ServerBench.Run();
if (args is [] or ["cards"]) await CardsBench.Run();
if (args is ["cards", "here"]) CardsBench.RunHere();
if (args is [] or ["scroll"]) await ScrollBench.Run();
