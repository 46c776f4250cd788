/*
 * Runs the world checks over content/world beside the test binaries, expecting no fault.
 */
using Velmora.Server.Content;
using Velmora.WorldTool;

namespace Velmora.Tests;

public class WorldTests
{
    [Fact]
    public void HoldsTogether() => Assert.Empty(Check.Run(new World(Path.Combine(AppContext.BaseDirectory, "content", "world"))));
}
