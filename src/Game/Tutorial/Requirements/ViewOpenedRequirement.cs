using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

public sealed class ViewOpenedRequirement : FtueRequirement
{
    [Inject] readonly IViewService _views = null!;

    public required EViewKey ViewKey { get; init; }

    public override bool IsMet() => _views.IsOpen(ViewKey);
}
