using Avalonia.Data;

namespace Velmora.Game.Tutorial;

/// <summary>Hides a control from the start of a step or action that names it, until a step that names it has completed.</summary>
public sealed class HideGoBehaviour : FtueButtonBehaviour
{
    IDisposable? _hiding;

    protected override bool NeedUi => false;

    public override void OnInjected()
    {
        base.OnInjected();
        Bus.Subscribe<FtueComponentCompleted>(completed => WhenListed(completed.Guid, Reveal)).AddTo(Subscriptions);
    }

    /// <summary>Over whatever its screen says, which holds again afterwards.</summary>
    protected override void StartInternal() => _hiding ??= On?.SetValue(IsVisibleProperty, false, BindingPriority.Animation);

    void Reveal()
    {
        _hiding?.Dispose();
        _hiding = null;
    }
}
