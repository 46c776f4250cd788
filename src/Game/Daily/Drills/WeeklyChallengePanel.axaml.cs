using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.Daily;

/// <summary>The week's name over its bar.</summary>
public partial class WeeklyChallengePanel : UserControl
{
    public WeeklyChallengePanel() => InitializeComponent();

    /// <summary>It only explains: a plain countdown beside the name in the place of the bar's, and nothing to press.</summary>
    public bool IsIllustration { get => !Progression.ShowsTimer; set => Progression.ShowsTimer = Progression.ListenToClickEvents = !value; }

    public Control PointsDisplay => Progression.PointsDisplay;

    public void Init(WeeklyChallengeData week)
    {
        Progression.Init(week);
        Title.SetTerm("DailyDrillsMenu/Weekly_Header", ("PARAM_VALUE", week.Title));
        Timer.IsVisible = false;
        if (IsIllustration && week.Expiry != null) Timer.Init(week.Expiry);
    }

    public void UpdateProgression(WeeklyChallengeData? week)
    {
        if (week != null) Progression.UpdateProgression(week, instant: false);
    }
}
