using Velmora.Server.Content;

namespace Velmora.WorldTool;

/// <summary>What the tools ask of a world beyond what the server needs.</summary>
static class Season
{
    public static readonly string[] Eleven = ["GK", "LB", "CB", "CB", "RB", "LM", "CM", "RM", "LW", "ST", "RW"];

    extension(World world)
    {
        public DateOnly YearStart => new(world.Economy.Year, 1, 1);
        public DateOnly YearEnd => new(world.Economy.Year, 12, 31);
    }
}
