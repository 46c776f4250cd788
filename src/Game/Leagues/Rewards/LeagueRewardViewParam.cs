using Avalonia.Media;
using Velmora.Game.Squad;

namespace Velmora.Game.Leagues;

/// <summary>Where the way back from a league's rewards leads.</summary>
public enum LeagueRewardCloseContext { SquadBuilder = 0, EndOfSeason = 1 }

/// <param name="SquadBuildingInfo">The league's squad is opened again with it.</param>
public sealed record LeagueRewardViewParam(
    LeagueConfig LeagueConfig, IImage? LeagueBackgroundTexture, LeagueRewardCloseContext CloseContext, SquadBuildingInfo? SquadBuildingInfo = null);
