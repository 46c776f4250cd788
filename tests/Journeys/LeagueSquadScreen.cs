/*
 * Adds helpers to Journey for tests of the league squad screen, where the player's eleven holds
 * nobody from England. SignInAtTier comes first: it rewrites the stored player while signing in,
 * then has the client fetch leagues and squads again. OpenLeagueSquad enters the league and waits
 * for the screen, after which the card and drawer helpers act on it. AgreeOnLeagueEleven closes a
 * change by comparing the pitch, the client's squad and the server's store.
 */
using Velmora.Server.Leagues;
using StoredPlayer = Velmora.Server.Players.Player;

namespace Velmora.Tests;

/// <summary>A player in England's league whose eleven has nobody from there. In reserve he has six who are: "england0" to "england5", the best first.</summary>
static class LeagueSquadScreen
{
    extension(Journey player)
    {
        public LeagueSquadBuildingView Builder => player.Seen<LeagueSquadBuildingView>().Single();

        // Read straight from the server's store, so it shows what was saved and not what the
        // screen believes. Each place must hold a card, and exactly one squad must belong to
        // league 0.
        public IEnumerable<string> LeagueEleven => player.Stored.Squads.Single(squad => squad.League == 0).Roster.Select(place => place.Card!);

        /// <summary>What the buttons of the demands and boosts say, from the left.</summary>
        public IEnumerable<string> Demands => player.Seen<SquadRequirementButton>().SelectMany(Journey.TextsIn);

        /// <param name="tier">Its id: 0 asks for nothing, 1 for two cards from England.</param>
        public async Task SignInAtTier(int tier, Action<StoredPlayer>? prepare = null)
        {
            await player.SignInWithKnownEleven(stored =>
            {
                // Both lists are sorted by rating and then id, so the choice is the same in each
                // run. Only the English one is reversed: its best come first, while the others
                // start with the weakest.
                var (english, others) = (Footballers(one => one.Country == "GB-ENG").Reverse().ToList(), Footballers(one => one.Country != "GB-ENG").ToList());
                stored.Cards.Clear();
                string[] areas = [.. stored.DivisionSquad().Roster.Select(place => place.Area)];
                // An id is the area plus the number of earlier places with the same area, so the
                // first goalkeeper is "GK0" and a second would be "GK1".
                foreach (var (index, area) in areas.Index()) Add($"{area}{areas[..index].Count(before => before == area)}", others, one => one.Area == area);
                // The squads are lined up before the English cards are added, which is what keeps
                // those six in reserve.
                foreach (var squad in stored.Squads) squad.Roster = Server.Players.Squad.Line(stored.Cards, areas);
                for (var index = 0; index < 6; index++) Add($"england{index}", english, one => one.Area != "GK");
                var (entry, league) = (LeagueOperations.Find(stored, 0), player.Server!.Get<Server.Content.World>().League(0));
                (entry.Tier, entry.Season) = (tier, player.Server.Get<Server.Leagues.Seasons>().Draw(stored, league, league.Tier(tier), player.Now));
                prepare?.Invoke(stored);

                void Add(string id, List<Server.Content.Footballer> free, Predicate<Server.Content.Footballer> fits)
                {
                    var footballer = free.Find(fits)!;
                    // Taken out of the list so that no footballer is dealt twice.
                    free.Remove(footballer);
                    stored.Cards.Add(new() { Id = id, Footballer = footballer.Id, StaminaAt = player.Now });
                }
            });
            await player.KnowLeagues();
            await player.Until(() => player.Line.IsQuiet, "have all of home");
            // The client's league values are dropped only once home has gone quiet, and then
            // fetched anew together with the squads.
            player.Leagues.ResetValues();
            await player.While(player.Leagues.FetchLeagueConfigs());
            await player.While(player.Get<PlayerManager>().RefreshAllSquadsAsync());

            static IEnumerable<Server.Content.Footballer> Footballers(Func<Server.Content.Footballer, bool> which) =>
                KnownEleven.Footballers.Where(which).OrderBy(one => one.Overall).ThenBy(one => one.Id);
        }

        public async Task OpenLeagueSquad(EQuickMatchRedirect? redirect = null)
        {
            await player.EnterLeague(0, redirect);
            await player.SeeLeagueSquad();
        }

        public async Task SeeLeagueSquad()
        {
            await player.Find<LeagueSquadBuildingView>(view => view.ViewState == EViewState.Opened);
            await player.Pass(0.6);
        }

        public Task<CardCell> InDrawer(string id) => player.Find<CardCell>(cell => cell.Card.FootballerData?.FootballerId == id);

        public Task<PitchCard> OnPitch(string id) => player.Find<PitchCard>(card => card.FootballerId == id);

        public async Task PressOnPitch(string id)
        {
            await player.Touch(await player.OnPitch(id));
            await player.Pass(0.4);
        }

        /// <summary>Opens the drawer of the demands, and holds one of its cards over one of the pitch.</summary>
        public async Task CarryFromDrawer(string coming, string leaving)
        {
            await player.Touch(await player.Find<SquadRequirementButton>(button => button.Requirement != null));
            await player.Pass(0.5);
            await player.Drag(await player.InDrawer(coming), await player.OnPitch(leaving));
        }

        /// <summary>Waits until all is saved. Then pitch, store and server have the same eleven.</summary>
        public async Task AgreeOnLeagueEleven()
        {
            await player.Until(() => !player.Builder.IsSavingChanges && player.Line.IsQuiet, "have the squad saved");
            await player.Pass(1);
            // Both sides are sorted, so this compares who plays and not where.
            Assert.Equal(player.LeagueEleven.Order(), player.Pitch.Cards.Select(card => card.FootballerId).Order());
            Assert.Equal(player.LeagueEleven.Order(), player.Get<PlayerManager>().GetFootballerSquad().Select(card => card.FootballerId).Order());
            // Counts the children of the pitch itself, so a card left behind by an exchange would
            // show.
            Assert.Equal(SquadService.SquadSize, player.Pitch.Children.OfType<PitchCard>().Count());
        }
    }
}
