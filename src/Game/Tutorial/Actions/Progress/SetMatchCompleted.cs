namespace Velmora.Game.Tutorial;

/// <summary>Tells the server that the present scripted match is over.</summary>
public sealed class SetMatchCompleted : BaseFtueAction
{
    [Inject] readonly FtueService _tutorial = null!;

    protected override void StartInternal()
    {
        Detached.Run(_tutorial.SetMatchCompleted);
        Complete();
    }
}
