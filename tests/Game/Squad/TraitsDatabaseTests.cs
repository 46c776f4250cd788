/*
 * Builds a traits database with a null entry and a repeated id, and expects the first config of id
 * 3 to win and the unknown id 9 to be reported as not found.
 */
using Material.Icons;

namespace Velmora.Tests;

public class TraitsDatabaseTests
{
    [Fact]
    public void Empty_entries_and_repeated_ids_leave_the_others_to_be_found()
    {
        var database = new TraitsDatabase([Trait(3, "first"), null, Trait(7, "other"), Trait(3, "second")]);
        database.Init();

        Assert.Equal(["first", "other", null], new[] { 3, 7, 9 }.Select(id => database.TryGetTraitConfig(id, out var trait) ? trait.NameLocTerm : null));

        static TraitConfig Trait(int id, string name) => new(id, MaterialIconKind.Star, name, "", "");
    }
}
