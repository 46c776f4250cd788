/*
 * Shows a drill's progress at once through Init, or lets the bar grow from the last known state
 * through UpdateProgression. The count keeps its old text until the bar has arrived.
 */
using Avalonia.Controls;
using Velmora.Game.Framework;

namespace Velmora.Game.Daily;

/// <summary>How far a drill is: a bar and its count.</summary>
public partial class DailyDrillsTaskProgressionUI : UserControl
{
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    DailyDrillsTaskData? _taskData;

    public DailyDrillsTaskProgressionUI() => InitializeComponent();

    public void Init(DailyDrillsTaskData task)
    {
        _taskData = task;
        // A target below 1 has no share to divide by, so the bar is empty and the count hidden.
        Show(task.Target < 1 ? null : task);
    }

    public void UpdateProgression(DailyDrillsTaskData task)
    {
        var before = _taskData;
        // Stored before the growth starts, so Grow can find the newest state when it ends.
        _taskData = task;
        if (before is { Target: >= 1 } && task.Target >= 1) Detached.Run(() => Grow(before, task));
        else Show(null);
    }

    static double ShareOf(DailyDrillsTaskData task) => task.Progress / (double)task.Target;

    async Task Grow(DailyDrillsTaskData from, DailyDrillsTaskData to)
    {
        _sounds.Post("AUE_UI_GLOBAL_FILLINGCRICLE_PROGRESS_START");
        try
        {
            await _frames.TweenAsync(ShareOf(from), ShareOf(to), Durations.Reveal, share => Fill.Value = share, token: this.LifetimeToken());
        }
        finally
        {
            _sounds.Post("AUE_UI_GLOBAL_FILLINGCRICLE_PROGRESS_STOP");
        }
        // Shows the latest task and not the one it grew to, as another update may have come during
        // the growth.
        Init(_taskData!);
    }

    void Show(DailyDrillsTaskData? task) => (Fill.Value, Count.IsVisible, Count.Text) = (task == null ? 0 : ShareOf(task), task != null, $"{task?.Progress}/{task?.Target}");
}
