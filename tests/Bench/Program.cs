using Velmora.Tests;

// Prints what the present build costs. "start" and "server" choose one of them.
if (args is [] or ["start"]) await StartBench.Run();
if (args is [] or ["server"]) await ServerBench.Run();
