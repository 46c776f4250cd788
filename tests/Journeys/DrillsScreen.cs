using Velmora.Server.Content;
using Velmora.Server.Drills;

namespace Velmora.Tests;

/// <summary>What a player does with his drills. The journey's server deals them only with <c>Switches.Drills</c> on.</summary>
static class DrillsScreen
{
    extension(Journey player)
    {
        public DailyDrillsService Drills => player.Get<DailyDrillsService>();

        /// <summary>Those of the screen, without a toast's.</summary>
        public List<DailyDrillsTaskElement> DrillRows => [.. player.Seen<DailyDrillsTaskElement>().Where(row => !row.Classes.Contains("told"))];

        public DailyDrillsTaskElement? DrillToast => player.Seen<DailyDrillsTaskElement>().FirstOrDefault(row => row.Classes.Contains("told"));

        public WeeklyChallengeProgressionUI WeekBar => player.Seen<WeeklyChallengeProgressionUI>().First();

        /// <summary>Today's drills are all those of the pool from now on. The game hears of it when it next asks.</summary>
        public Task DealWholePool() => player.Change(club => club.Drills.Tasks = [.. player.Server!.Get<World>().Economy.Drills.Pool.Select(drill => new DrillTask(drill))]);

        /// <summary>The server counts the first ones as done. The game hears of it when it next asks.</summary>
        public Task FinishDrills(int count) => player.Change(club =>
        {
            foreach (var task in club.Drills.Tasks.Take(count)) player.Server!.Get<DrillRules>().Advance(club, task.Drill.Objective, _ => task.Drill.Target);
        });

        public Task HaveWeekPoints(int points) => player.Change(club => club.Drills.Points[DrillPrize.MondayOf(club.Drills.Day)] = points);

        public Task FetchDrills() => player.While(player.Drills.GetLatest(forceUpdate: true, doAutoClaimReward: false));

        public async Task OpenDrills()
        {
            await player.Press("DailyDrills");
            await player.Find<DailyDrillsPanel>();
            await player.Pass(0.5);
        }

        /// <summary>Presses the first row that can be claimed, and goes through what it brings.</summary>
        public async Task ClaimDrill()
        {
            // a milestone of the week may come on its own
            await player.TakeRewardsUntil(() => true);
            var row = await player.Find<DailyDrillsTaskElement>(shown => shown.Classes.Contains("idle") && player.IsOnTop(shown));
            await player.Touch(row);
            await player.TakeRewardsUntil(() => !row.IsAlive());
        }

        /// <summary>Goes through popups and packs, until none has come for a while.</summary>
        /// <returns>The texts that the popups showed.</returns>
        public async Task<HashSet<string>> TakeRewardsUntil(Func<bool> condition)
        {
            HashSet<string> shown = [];
            var quiet = 0;
            await player.Until(() =>
            {
                if (player.Seen<RewardsPopupView>().FirstOrDefault() is not { } popup) return ++quiet > 30 && condition();
                quiet = 0;
                shown.UnionWith(Journey.TextsIn(popup));
                player.Key(player.Seen<PackOpeningSummaryView>().Any() ? Avalonia.Input.Key.Escape : Avalonia.Input.Key.Enter);
                return false;
            }, "take the rewards");
            return shown;
        }
    }
}
