using Avalonia;
using Avalonia.Controls;
using Avalonia.Interactivity;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.Leagues;
using Velmora.Game.MatchScreens;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.Squad;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>A season has ended without a new reward of the league: the tutorial can have its word.</summary>
public readonly record struct SeasonEndFtuePromptEvent;

/// <param name="LeagueTier">The tier's number, or -1.</param>
/// <param name="PrestigeRank">Counts from 1.</param>
public readonly record struct LeaguePrestigeReachedAnalyticEvent(string LeagueName, int LeagueTier, int PrestigeRank, string PrestigeReward);
