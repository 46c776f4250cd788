/*
 * Gives the analytics events around the divisions their fixed names, which each record hands to
 * AnalyticsEvent, while its parameters carry the values to be sent.
 */
using Velmora.Game.Home;

namespace Velmora.Game.Events;

public sealed record DivisionsPennantView() : AnalyticsEvent("divisions-pennant-view");

public sealed record DivisionsPennantNewRank(int Season, string SeasonDesc, int Rank, string RankDesc) : AnalyticsEvent("divisions-pennant-newRank");

public sealed record DivisionsPromotion() : AnalyticsEvent("ftue-pennant-division-promotion");

public sealed record QelLevelAchieved(int Level, string LevelDesc) : AnalyticsEvent("qel_level_achieved");
