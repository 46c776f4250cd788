/*
 * Small badges that each show one stat's rise, such as +5. Fill is the way to make them: it
 * rebuilds a container from a modifier, and both the tactics and the free kick use it. FlyTo later
 * sends a burst from a badge to the top bar, choosing the goal by the Type that Fill gave it.
 */
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>What a tactic adds to one part of the game.</summary>
public partial class QuickMatchTacticsStat : Border
{
    public QuickMatchTacticsStat() => InitializeComponent();

    public enum StatType
    {
        Att = 0,
        Def = 1,
        Pos = 2,
        Pre = 3,
    }

    public StatType Type { get; private init; }

    protected override Type StyleKeyOverride => typeof(Border);

    /// <summary>One for each stat that rises, in the place of those before.</summary>
    public static void Fill(Panel container, TacticStatModifier? modifier)
    {
        // Cleared before the null check, so no modifier means an empty container, which
        // FreeKickPanel reads as having no boost to show.
        container.Children.Clear();
        if (modifier == null) return;
        Add(StatType.Att, "CardData/Attack_Short", modifier.Attack);
        Add(StatType.Def, "CardData/Defense_Short", modifier.Defense);
        Add(StatType.Pos, "CardData/Possession_Short", modifier.Possession);
        Add(StatType.Pre, "CardData/Pressing_Short", modifier.Pressing);

        void Add(StatType type, string term, int amount)
        {
            // Attack 5, Defense 0, Possession -2 and Pressing 1 give two badges, +5 and +1.
            if (amount < 1) return;
            var stat = new QuickMatchTacticsStat { Type = type };
            // The member's name becomes the style class, so renaming one also changes the class.
            stat.Icon.Classes.Add($"{type}");
            stat.Label.SetTerm(term);
            stat.Value.Text = $"+{amount}";
            container.Children.Add(stat);
        }
    }

    /// <summary>Light in its colour flies to the same stat of the top bar.</summary>
    public void FlyTo(StatsComponent bar, ParticleLayer particles)
    {
        Control goal = Type switch { StatType.Att => bar.Attack, StatType.Def => bar.Defense, StatType.Pos => bar.Possession, _ => bar.Pressing };
        var light = Icon.Foreground is ISolidColorBrush ink ? Bursts.Light with { Colors = [ink.Color], Life = 0.8 } : Bursts.Light;
        particles.Play(light, this.MiddleIn(particles), goal.MiddleIn(particles));
    }
}
