using Velmora.Game.Backend;

namespace Velmora.Game.Squad;

/// <summary>What the server makes of a roster.</summary>
public sealed class PreviewSquadResult
{
    /// <summary>None when the server didn't answer.</summary>
    public SquadPreview? SquadPreview { get; internal set; }

    public SquadTeamStats? PreviewSquadTeamStats => SquadPreview;

    /// <summary>Against the squad of whoever asked last.</summary>
    public UpdateSquadTraitsEvent TraitChanges { get; internal set; } = new([], [], []);

    internal Task FetchSquadPreviewTask { get; set; } = Task.CompletedTask;
}
