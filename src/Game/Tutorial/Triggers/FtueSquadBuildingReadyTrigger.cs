using Velmora.Game.Leagues;

namespace Velmora.Game.Tutorial;

/// <summary>A league's squad has opened.</summary>
public sealed class FtueSquadBuildingReadyTrigger : FtuePromptTrigger<FtueSquadBuildingReadyPromptEvent>;
