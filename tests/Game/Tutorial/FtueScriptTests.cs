/*
 * Checks how FtueScript.Parse turns tutorial XML into triggers, components and actions, and how it
 * refuses a script that is wrong. One test compares the targets a script can name with the game's
 * layout files, so that a name without a place on a screen is noticed. The last one guards the
 * text of ids against the culture of the machine.
 */
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Velmora.Tests;

public class FtueScriptTests
{
    const string Show = """<ShowView View="Shop" />""";

    /// <summary>
    /// Numbers are refused where a name is wanted, although "15" would pass a plain enum parse. The
    /// id 1 is taken because the enclosing component has it, and a step with a Target needs a Guid
    /// of its own.
    /// </summary>
    [Theory]
    [InlineData("", "FtueComponent lacks its Action")]
    [InlineData("<Action />", "Action is empty")]
    [InlineData("<MultipleActions />", "lacks its Actions")]
    [InlineData($"<IfAction><SuccessAction>{Show}</SuccessAction></IfAction>", "lacks its FailureAction")]
    [InlineData($"<LogicNotRequirement />{Show}", "lacks its Requirement")]
    [InlineData("""<ShowView View="Shop" Guid="1" />""", "id 1, which is taken")]
    [InlineData("""<ShowView View="Shop" Guid="2" Target="Nowhere" />""", "no such EFtueTarget")]
    [InlineData("""<ShowView View="Shop" Target="LeaguePlay" />""", "needs a Guid")]
    [InlineData("""<ShowView View="15" />""", "no such EViewKey")]
    [InlineData("""<ShowView View="Shop" BlokInput="true" />""", "has no BlokInput")]
    [InlineData("<Dance />", "Dance is no kind")]
    [InlineData("<Action><FtueCompletedRequirement /></Action>", "is no BaseFtueAction")]
    [InlineData($"""<ComponentCompletedRequirement Component="7" />{Show}""", "id 7, which nothing has")]
    [InlineData("<DisplayPopup><PopupAsset /></DisplayPopup>", "lacks its Sentences")]
    public void A_broken_script_is_refused_with_its_line(string step, string why)
    {
        var refusal = Assert.Throws<InvalidDataException>(() => FtueScript.Parse($"<FtueAsset>\n<FtueComponent Guid=\"1\">{step}</FtueComponent></FtueAsset>"));
        Assert.Contains("line 2", refusal.Message);
        Assert.Contains(why, refusal.Message);
    }

    /// <summary>
    /// A child goes where its kind fits. Requirements and actions may be mixed within a component,
    /// and several children for a place that holds one are wrapped in MultipleActions or
    /// MultipleRequirements, as HideView's two requirements are. A single child stays as it is,
    /// like the ShowView for success.
    /// </summary>
    [Fact]
    public void Children_find_their_places_and_targets_their_steps()
    {
        var script = FtueScript.Parse($"""
            <FtueAsset>
              <OneOfMultipleViewOpenedTrigger View="Shop Squad">
                <FtueComponent Guid="-5" Target="LeaguePlay">
                  <FtueCompletedRequirement />
                  <HideView View="Shop" Guid="6" Target="LeaguePlay"><FtueCompletedRequirement /><InMatchRequirement /></HideView>
                  <IfAction><InMatchRequirement /><SuccessAction>{Show}</SuccessAction><FailureAction>{Show}{Show}</FailureAction></IfAction>
                </FtueComponent>
              </OneOfMultipleViewOpenedTrigger>
            </FtueAsset>
            """);

        var trigger = Assert.IsType<OneOfMultipleViewOpenedTrigger>(Assert.Single(script.Triggers));
        Assert.Equal([EViewKey.Shop, EViewKey.Squad], trigger.View);
        Assert.Single(trigger.Component.Requirements);
        var actions = Assert.IsType<MultipleActions>(trigger.Component.Action).Actions;
        Assert.Equal(2, Assert.IsType<MultipleRequirements>(actions[0].Requirement).Requirement.Length);
        // The requirement inside an IfAction is its condition and lands in Requirements.
        // Requirement, which decides whether the action runs at all, stays null.
        Assert.True(actions[1] is IfAction { Requirement: null, Requirements.Length: 1, SuccessAction: ShowView, FailureAction: MultipleActions });
        // The component and the step within it both name LeaguePlay, and their ids come back in
        // the order of the script.
        Assert.Equal([new(-5), new(6)], script.GuidsOf(EFtueTarget.LeaguePlay));
    }

    [Fact]
    public void Every_target_that_a_script_can_name_stands_on_a_screen()
    {
        // The layouts are searched as plain text, so a target must be written out as Target="Name"
        // to be found.
        var layouts = string.Concat(Directory.GetFiles(GameSources(), "*.axaml", SearchOption.AllDirectories).Select(File.ReadAllText));
        Assert.All(Enum.GetNames<EFtueTarget>(), target => Assert.True(layouts.Contains($"Target=\"{target}\""), target));

        // The compiler fills in the path of this source file, so the test needs the source tree to
        // be where it was built.
        static string GameSources([CallerFilePath] string thisFile = "") => Path.Combine(Path.GetDirectoryName(thisFile)!, "../../../src/Game");
    }

    [Fact]
    public void An_id_has_the_same_text_in_a_language_with_another_minus()
    {
        // A culture made by its constructor can be changed, while the shared invariant one is
        // read-only. Its sign is the typographic minus, not the hyphen that the id must keep.
        var (before, other) = (CultureInfo.CurrentCulture, new CultureInfo("") { NumberFormat = { NegativeSign = "−" } });
        CultureInfo.CurrentCulture = other;
        var text = $"{new SerializableGuid(-42)}";
        // Put back before the assertion, so that a failing one does not leave the odd culture to
        // whatever runs next on this thread.
        CultureInfo.CurrentCulture = before;
        Assert.Equal("-42", text);
    }
}
