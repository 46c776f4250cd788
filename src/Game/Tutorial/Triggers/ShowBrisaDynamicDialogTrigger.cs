using Velmora.Game.Seasons;

namespace Velmora.Game.Tutorial;

/// <summary>With <c>DontSave</c> it runs for each line of the guide, up to the last.</summary>
public sealed class ShowBrisaDynamicDialogTrigger : FtuePromptTrigger<ShowBrisaDynamicDialogEvent>
{
    protected override void OnPrompt(ShowBrisaDynamicDialogEvent line)
    {
        if (line.IsLastOne) StopListening();
        TriedToTrigger = false;
        TryTrigger();
    }
}
