using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

/// <summary>A trigger that a screen prompts with a message.</summary>
public abstract class FtuePromptTrigger<TPrompt> : BaseFtueDynamicTrigger where TPrompt : struct
{
    readonly Bag _hearing = new();

    /// <summary>It came while the player's progress was still on its way, and holds as long as he stays where he is.</summary>
    TPrompt? _early;

    /// <summary>Only the first message counts, whatever comes of it.</summary>
    protected virtual bool HearsOnce => false;

    public override void Arm()
    {
        base.Arm();
        StopListening();
        Bus.Subscribe<TPrompt>(Hear).AddTo(_hearing);
        Bus.Subscribe<LoadStateStartedEvent>(_ => _early = null).AddTo(_hearing);
    }

    public override void Tick()
    {
        base.Tick();
        if (_early is { } prompt) Hear(prompt);
    }

    protected virtual void OnPrompt(TPrompt prompt)
    {
        if (HearsOnce) StopListening();
        TryTrigger();
    }

    protected void StopListening()
    {
        _early = null;
        _hearing.Dispose();
    }

    void Hear(TPrompt prompt)
    {
        _early = IsRunnerReady ? null : prompt;
        if (IsRunnerReady) OnPrompt(prompt);
    }
}
