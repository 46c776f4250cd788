/*
 * Lines up small rosters in a Formation and compares the pitch as text. LineUp turns the short
 * notation into roster entries, and Describe writes the slot matrix back in the same spirit, so a
 * case shows order, areas and open places at a glance. A drag goes through three calls in order:
 * OfferFreePlaces for the slot the card leaves, Move if it is dropped, and EndDrag, which closes
 * the free places again. The last two tests look at which areas suit a card and which share a
 * lane.
 */
using Newtonsoft.Json;
using static Velmora.Game.Backend.EPitchAreaType;

namespace Velmora.Tests;

/// <summary>A roster is written as "a:CM:2 b:CM:1": card, area, tenths of its place. A pitch as its lanes from the attack to the goal, parted by "|".</summary>
public class FormationTests
{
    /// <summary>
    /// The config is the one in the content folder, so a change to its lanes or areas changes what
    /// these tests see.
    /// </summary>
    static readonly SquadPitchAreaTypeConfig Areas =
        JsonConvert.DeserializeObject<SquadPitchAreaTypeConfig>(File.ReadAllText(Path.Combine(DataFolder.Content, "configs", "SquadPitchAreaTypeConfig.json")))!;

    /// <summary>
    /// The place decides first, so an RM at 0.1 stands left of an LM at 0.3 and becomes the LM.
    /// With equal or missing places the area decides, and an entry with a place comes before one
    /// without. What does not fit moves on: a second keeper becomes a CB, and the sixth midfielder
    /// an ST.
    /// </summary>
    [Theory]
    [InlineData("a:LM:3 b:RM:1 c:CM:2", "|b:LM c:CM a:RM||")]
    [InlineData("a:RB b:LB c:CB", "||b:LB c:CB a:RB|")]
    [InlineData("a:RB:1 b:CB:1 c:CB:1", "||b:LB c:CB a:RB|")]
    [InlineData("a:LW b:RW:7", "b:ST a:ST|||")]
    [InlineData("a:CAM:1 b:CDM:2", "|a:CM b:CM||")]
    [InlineData("a:GK b:GK", "||b:CB|a:GK")]
    [InlineData("a:CM:1 b:CM:2 c:CM:3 d:CM:4 e:CM:5 f:CM:6", "f:ST|a:LM b:CM c:CM d:CM e:RM||")]
    public void Lanes_are_ordered_by_place_then_by_area_and_numbered_anew(string roster, string pitch)
    {
        var formation = LineUp(roster);

        Assert.Equal(pitch, Describe(formation));
        // Free slots are dropped before counting, so the place is the position among the cards of
        // the lane. The third card must get X = 0.3, and an index of ten times the lane plus 2.
        foreach (var lane in formation.SlotMatrix)
            foreach (var (place, slot) in lane.Where(slot => !slot.IsFree).Index())
            {
                Assert.Equal((place + 1) / 10f, slot.Entry!.PitchAreaRelativeCoords!.X);
                Assert.Equal((slot.Area.ToString(), slot.Lane.ToString()), (slot.Entry.PitchArea, slot.Entry.PositionalLane));
                Assert.Equal(10 * (int)slot.Lane + place, formation.GetPureIndexValue(slot));
            }
    }

    /// <summary>
    /// A lane with cards opens a place at each end if there is room: two strikers get both, four
    /// defenders only the one in front, five none. An empty lane opens a single place. The dragged
    /// card's own lane opens nothing, and a dragged keeper opens nothing in any lane. Cards keep
    /// their areas while places are on offer.
    /// </summary>
    [Theory]
    [InlineData("a:CM b:ST c:ST d:LB e:CB f:CB g:RB h:GK", "+:LW b:ST c:ST +:RW|a:CM|+:LB d:LB e:CB f:CB g:RB|h:GK")]
    [InlineData("a:CM b:CB c:CB d:CB e:CB f:CB", "+:ST|a:CM|b:LB c:CB d:CB e:CB f:RB|+:GK")]
    [InlineData("a:GK b:ST c:CM", "b:ST|c:CM||a:GK")]
    public void Free_places_open_in_the_other_lanes_and_close_again(string roster, string offered)
    {
        var formation = LineUp(roster);
        var before = Describe(formation);

        formation.OfferFreePlaces(formation.FindSlot("a")!);
        Assert.Equal(offered, Describe(formation));

        formation.EndDrag();
        Assert.Equal(before, Describe(formation));
    }

    /// <summary>
    /// The place counts the slots of the attack after the offer: 0 is the free one in front, 1 and
    /// 2 hold c and d, 3 is the free one at the end. On an occupied slot the two cards change
    /// places, so d lands in front of b, where a stood.
    /// </summary>
    [Theory]
    [InlineData(0, "a:LW c:ST d:RW|b:CM||")]
    [InlineData(3, "c:LW d:ST a:RW|b:CM||")]
    [InlineData(2, "c:ST a:ST|d:CM b:CM||")]
    public void A_card_goes_to_the_front_to_the_end_or_into_anothers_place(int place, string pitch)
    {
        var formation = LineUp("a:CM:1 b:CM:2 c:ST:1 d:ST:2");
        var origin = formation.FindSlot("a")!;
        formation.OfferFreePlaces(origin);

        formation.Move(origin, formation.SlotMatrix[0][place]);
        formation.EndDrag();

        Assert.Equal(pitch, Describe(formation));
    }

    /// <summary>
    /// A midfielder gets by in the defence but not in goal, while a forward is refused in both
    /// midfield and defence. An AM is at home in CM, but the area DM is refused even to a card
    /// whose primary area it is. A secondary area is enough for neutral only, and a position that
    /// is not known gives neutral.
    /// </summary>
    [Theory]
    [InlineData("MIDFIELDER", CM, null, CM, ESlotFavorState.Positive)]
    [InlineData("MIDFIELDER", CM, null, LM, ESlotFavorState.Neutral)]
    [InlineData("MIDFIELDER", CM, null, CB, ESlotFavorState.Neutral)]
    [InlineData("MIDFIELDER", CM, null, GK, ESlotFavorState.Negative)]
    [InlineData("MIDFIELDER", AM, ST, CM, ESlotFavorState.Positive)]
    [InlineData("MIDFIELDER", DM, CB, DM, ESlotFavorState.Negative)]
    [InlineData("FORWARD", ST, AM, CM, ESlotFavorState.Negative)]
    [InlineData("FORWARD", ST, null, CB, ESlotFavorState.Negative)]
    [InlineData("DEFENDER", CB, RB, RB, ESlotFavorState.Neutral)]
    [InlineData("DEFENDER", CB, RB, LB, ESlotFavorState.Negative)]
    [InlineData("COACH", ST, null, CB, ESlotFavorState.Neutral)]
    public void A_card_fits_its_area_and_gets_by_in_some_others(string position, EPitchAreaType primary, EPitchAreaType? secondary, EPitchAreaType area, ESlotFavorState favor)
    {
        var card = new CardData { Player = new() { Position = position }, PrimaryPitchArea = primary, SecondaryPitchAreas = secondary is { } other ? [other] : [] };

        Assert.Equal(favor, SlotFavor.Of(card, area));
    }

    [Theory]
    [InlineData(GK, "GK")]
    [InlineData(CB, "LB CB RB")]
    [InlineData(AM, "")]
    public void An_area_knows_those_of_its_lane(EPitchAreaType area, string lane) => Assert.Equal(lane, string.Join(' ', Areas.GetAreaTypeInLaneForPosition(area)));

    /// <summary>
    /// Without a third part the coordinates stay null, which is how an entry without a place is
    /// made; "CM:2" gives X = 0.2.
    /// </summary>
    static Formation LineUp(string roster)
    {
        var formation = new Formation(Areas);
        formation.LineUp(roster.Split(' ').Select(entry => entry.Split(':')).Select(entry => new SquadRosterEntry
        {
            FootballerId = entry[0],
            FootballerData = new(),
            PitchArea = entry[1],
            PitchAreaRelativeCoords = entry.Length > 2 ? new() { X = int.Parse(entry[2]) / 10f } : null,
        }));
        return formation;
    }

    /// <summary>
    /// Hidden slots are left out, and a shown slot without an entry is written as "+".
    /// </summary>
    static string Describe(Formation formation) => string.Join('|', formation.SlotMatrix.Select(lane =>
        string.Join(' ', lane.Where(slot => slot.IsShown).Select(slot => $"{slot.Entry?.FootballerId ?? "+"}:{slot.Area}"))));
}
