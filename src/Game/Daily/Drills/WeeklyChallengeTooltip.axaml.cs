/*
 * Shows and hides an explanation of the week; the week is handed over anew at each Open, and Close
 * merely hides the control, so its contents stay until then.
 */
using Avalonia.Controls;
using Velmora.Game.Tutorial;

namespace Velmora.Game.Daily;

/// <summary>Explains the week, with its own bar as the picture.</summary>
public partial class WeeklyChallengeTooltip : UserControl
{
    [Inject] readonly OnBoardingService _stories = null!;

    public WeeklyChallengeTooltip()
    {
        InitializeComponent();
        CloseTooltip.Click += (_, _) => Close();
        Story.Click += (_, _) => Detached.Run(() => _stories.StartOnBoardingAsync(EOnBoarding.DailyDrillFtuePart2, forced: true));
    }

    public void Open(WeeklyChallengeData week)
    {
        IsVisible = true;
        Week.Init(week);
    }

    public void Close() => IsVisible = false;
}
