/*
 * Fills a bar from the league's points before the season to those after it, with a counter beside
 * it. Init must come before FillTo, which takes its start and its limit from the bar.
 */
using Avalonia.Controls;

namespace Velmora.Game.Seasons;

/// <summary>What the season has added to the league's prestige, on the way to its next reward.</summary>
public partial class SeasonPrestigeTrack : UserControl
{
    const int SEASON_FINISHED_TRACK_INCREMENT_AMOUNT = 15;
    const double SEASON_FINISHED_TRACK_INCREMENT_DELAY = 0.05;

    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    public SeasonPrestigeTrack() => InitializeComponent();

    public void Init(int startingPoints, int requiredPoints)
    {
        // The maximum goes first, because the bar holds its value within it and Show writes both
        // into the counter.
        Bar.Maximum = requiredPoints;
        Show(startingPoints);
        Detached.Run(() => NextReward.Init(startingPoints));
    }

    public async Task FillTo(int points, CancellationToken token)
    {
        var target = Math.Min(points, (int)Bar.Maximum);
        // From 100 to 145 it takes 15 steps of 3, about 0.75 seconds; from 100 to 110 the division
        // gives 0, so it takes 10 steps of 1.
        var step = Math.Max(1, (target - (int)Bar.Value) / SEASON_FINISHED_TRACK_INCREMENT_AMOUNT);
        _sounds.Post("AUE_UI_REWARD_PROGRESSBAR_HORIZONTAL_START");
        try
        {
            while (Bar.Value < target)
            {
                Show(Math.Min((int)Bar.Value + step, target));
                await _frames.Delay(SEASON_FINISHED_TRACK_INCREMENT_DELAY, token);
            }
        }
        finally
        {
            // Also on cancellation, or the sound would go on.
            _sounds.Post("AUE_UI_REWARD_PROGRESSBAR_HORIZONTAL_STOP");
        }
    }

    void Show(int points)
    {
        Bar.Value = points;
        Counter.Text = $"{Bar.Value} / {Bar.Maximum}";
    }
}
