using Avalonia.Controls;
using Avalonia.Input;

namespace Velmora.Tests;

/// <summary>What a player does with his streak. The journey's server keeps one only with <c>Switches.Streak</c> on.</summary>
public static class StreakScreen
{
    extension(Journey player)
    {
        public IEnumerable<DailyRewardsElement.EState> StreakDays =>
            player.Seen<DailyRewardsPopup>().Single().FindControl<Grid>("Days")!.Children.OfType<DailyRewardsElement>().Select(day => day.State);

        public async Task ArriveAtStreak()
        {
            foreach (var button in new[] { "PlayAsGuest", "AsGuest", "LetsPlay" }) await player.Press(button);
            await player.Find<DailyRewardsPopup>(popup => popup.ViewState == EViewState.Opened);
        }

        /// <summary>Leaves home, and is greeted when he is back.</summary>
        public async Task NextVisit(int days = 0)
        {
            await player.OpenSettings();
            await player.Skip(TimeSpan.FromDays(days));
            await player.Press("Back");
            await player.Find<DailyRewardsPopup>(popup => popup.ViewState == EViewState.Opened);
        }

        /// <summary>Ends at home.</summary>
        public async Task ClaimStreak(string button = "Claim")
        {
            await player.Press(button);
            await player.LeaveStreak();
        }

        /// <summary>Takes what the rewards' popup shows, and lets the flights end.</summary>
        public async Task SettleStreak()
        {
            for (var look = 0; look < 4; look++)
            {
                await player.Pass(2);
                if (player.Seen<RewardsPopupView>().Any(popup => popup.IsOpen)) await player.Keys(Key.Enter);
            }
        }

        public async Task LeaveStreak()
        {
            await player.SettleStreak();
            await player.Press("Continue");
            await player.SeeHome();
        }
    }
}
