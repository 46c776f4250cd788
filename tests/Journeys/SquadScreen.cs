using Avalonia;

namespace Velmora.Tests;

/// <summary>What journeys do and check on the pitch.</summary>
static class SquadScreen
{
    extension(Journey player)
    {
        public SquadBuildingView SquadView => player.Seen<SquadBuildingView>().Single();

        public SquadPitchPanel Pitch => player.Seen<SquadPitchPanel>().Single();

        /// <summary>How many cards each lane holds, from the attack to the goal.</summary>
        public string Lanes => string.Join('-', player.Pitch.Formation.SlotMatrix.Select(lane => lane.Count(slot => !slot.IsFree)));

        public async Task OpenSquad()
        {
            await player.Press("Squad");
            await player.Find<SquadBuildingView>(view => view.HasBuiltSquad);
            await player.Pass(1);
        }

        public PitchCard CardAt(EPitchAreaType area) => player.SquadView.GetHitzoneTransformFromPitchArea(area)!;

        /// <summary>Lifts a card and takes it to a place that is offered once it is in the air.</summary>
        public async Task CarryToFreePlace(PitchCard card, EPitchAreaType area)
        {
            await player.Drag(player.Middle(card), player.Middle(card) + new Vector(40, 0), seconds: 0.1);
            var place = player.Pitch.GetMiddle(player.Pitch.Formation.SlotList.First(slot => slot.IsFree && slot.Area == area));
            await player.MoveTo(place + player.Pitch.Bounds.Position);
        }

        public async Task Swap(EPitchAreaType one, EPitchAreaType other)
        {
            await player.Drag(player.CardAt(one), player.CardAt(other));
            await player.Drop();
        }

        /// <summary>Waits until all is saved. Then the cards stand where the game's squad says, and the server holds the same.</summary>
        public async Task AgreeWithServer()
        {
            await player.Until(() => !player.SquadView.IsSavingChanges, "have the squad saved");
            await player.Pass(1.5);
            var onServer = player.Stored.DivisionSquad().Roster.OrderBy(place => LaneOf(place.Area)).ThenBy(place => place.X).Select(place => (place.Card, place.Area));
            var inGame = player.Get<PlayerManager>().GetPlayerSquad()!.Roster
                .OrderBy(entry => LaneOf(entry.PitchArea)).ThenBy(entry => entry.PitchAreaRelativeCoords!.X).Select(entry => (entry.FootballerId, entry.PitchArea));
            var seen = player.Pitch.Cards.OrderBy(card => Math.Round(player.Middle(card).Y)).ThenBy(card => player.Middle(card).X)
                .Select(card => (card.FootballerId, card.Card.PitchArea.ToString()));
            Assert.Equal(SquadService.SquadSize, onServer.Count());
            Assert.Equal(onServer, inGame);
            Assert.Equal(onServer, seen);
        }
    }

    static EPitchLaneType LaneOf(string area) => DataUtil.ToPitchLaneFromArea(Enum.Parse<EPitchAreaType>(area));
}
