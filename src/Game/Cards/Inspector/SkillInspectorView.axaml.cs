/*
 * Shows one skill in a view that closes by its button and then tells its opener through the
 * callback from the arguments, which is stored at initialization, before anything can close the
 * view.
 */
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Cards;

/// <param name="OnClosed">Called when the player has read it.</param>
public sealed record SkillInspectorArgs(Skill Skill, Action OnClosed);

/// <summary>Explains one skill of a card.</summary>
public partial class SkillInspectorView : VelmoraBaseView<SkillInspectorArgs>
{
    [Inject] readonly IViewService _views = null!;

    Action _onClosed = null!;

    public SkillInspectorView() => InitializeComponent();

    protected override void OnInjected() => Close.Click += (_, _) => Detached.Run(() => _views.HideViewAsync(this));

    protected override Task OnInitializeAsync(SkillInspectorArgs args, CancellationToken token)
    {
        _onClosed = args.OnClosed;
        Card.SetData(args.Skill);
        return Task.CompletedTask;
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        await base.OnOpenAsync(token);
        // Focus waits until the base opening has ended, so that the keys reach the button.
        Close.Focus();
    }

    protected override async Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        await base.OnCloseAsync(isInstant, token);
        // Comes after the base closing; if that throws, the callback isn't called.
        _onClosed();
    }
}
