using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

public sealed class WaitForViewOpened : BaseFtueAction
{
    public required EViewKey View { get; init; }

    /// <summary>A view that was only made ready, or has been hidden, doesn't count.</summary>
    public bool MustBeShown { get; init; }

    /// <summary>It comes in the present state, or not at all: the press that should have brought it may have been refused.</summary>
    public bool SameState { get; init; }

    protected override void StartInternal()
    {
        if (SameState) FailElsewhere();
        CompleteAfter(token => Frames.UntilPatiently(() => Views.TryGetView(View, out var view) && (!MustBeShown || view.IsOpen), token));
    }
}
