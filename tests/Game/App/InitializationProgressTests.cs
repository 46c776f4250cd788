/*
 * Checks that InitializationProgressDataNotifier makes one fraction of its steps and announces it
 * over the Bus at each change, which _heard records in order.
 */
namespace Velmora.Tests;

public class InitializationProgressTests
{
    readonly Bus _bus = new();
    readonly InitializationProgressDataNotifier _progress;
    readonly List<float> _heard = [];

    public InitializationProgressTests()
    {
        _progress = new(8, _bus);
        _bus.Subscribe<InitializationProgressEvent>(change => _heard.Add(change.ProgressDataNotifier.GlobalProgress));
    }

    [Fact]
    public void The_whole_consists_of_completed_steps_and_the_part_of_the_present_one()
    {
        for (var i = 0; i < 3; i++) _progress.IncrementStep();
        _progress.UpdateCurrentStepProgress(0.5f);
        _progress.UpdateCurrentStepProgress(1.7f);
        _progress.UpdateCurrentStepProgress(-0.2f);

        // Each of 8 steps is worth 0.125. Half a step adds 0.0625; 1.7 is held to 1 and -0.2 to 0,
        // so progress can fall back.
        Assert.Equal([0.125f, 0.25f, 0.375f, 0.4375f, 0.5f, 0.375f], _heard);
    }

    [Fact]
    public void More_steps_than_planned_leave_the_start_complete()
    {
        for (var i = 0; i < 9; i++) _progress.IncrementStep();

        Assert.Equal((8u, 1f), (_progress.CurrentStepIndex, _progress.GlobalProgress));
        // The ninth step changes nothing but is still announced.
        Assert.Equal(9, _heard.Count);
    }
}
