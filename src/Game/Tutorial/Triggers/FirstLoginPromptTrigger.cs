using Velmora.Game.GameStates;

namespace Velmora.Game.Tutorial;

/// <summary>The sign-in screen waits until its step is over.</summary>
public sealed class FirstLoginPromptTrigger : FtuePromptTrigger<FirstLoginPromptEvent>
{
    protected override bool HearsOnce => true;
}
