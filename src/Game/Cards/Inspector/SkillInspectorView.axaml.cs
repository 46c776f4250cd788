namespace Velmora.Game;

public sealed record SkillInspectorArgs(Skill Skill);

/// <summary>Explains one skill of a card.</summary>
public partial class SkillInspectorView : VelmoraBaseView<SkillInspectorArgs>
{
    public SkillInspectorView() => InitializeComponent();

    public void Inject(IViewService<EViewKey, EViewLayer> views) => Close.Click += (_, _) => Detached.Run(() => views.HideViewAsync(this));

    protected override Task OnInitializeAsync(SkillInspectorArgs args, CancellationToken token)
    {
        Card.SetData(args.Skill);
        return Task.CompletedTask;
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        await base.OnOpenAsync(token);
        Close.Focus();
    }
}
