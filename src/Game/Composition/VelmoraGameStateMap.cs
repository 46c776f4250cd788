/*
 * Builds the tree of game states once and finds a state by its key. The constructor makes the
 * parents first, since a child takes its parent in its initializer, and then fills the dictionary
 * that GetState reads. Initialization is the root and carries the game's lifetime scope. Home
 * hangs under it, and profile, market and two separate match parents hang under home, so FirstHalf
 * leads up through match and home to initialization.
 */
using Autofac;
using Velmora.Game.Daily;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.GameStates;
using Velmora.Game.Leagues;
using Velmora.Game.Matches;
using Velmora.Game.Social;
using Velmora.Game.TalentScout;

namespace Velmora.Game.Composition;

/// <summary>The tree of the game's states. A new state is one class and one row here.</summary>
public sealed class VelmoraGameStateMap : IGameStateMap
{
    /// <summary>
    /// Filled in the constructor and not changed afterwards, so a key gives the same state object
    /// each time, with whatever its fields still hold from an earlier visit.
    /// </summary>
    readonly Dictionary<EGameState, VelmoraGameState> _states;

    public VelmoraGameStateMap(ILifetimeScope game)
    {
        // The root alone is given a container here; the other states are given a Parent instead.
        var initialization = new InitializationGameState { Container = game };
        var home = new HomeGameState { Parent = initialization };
        // Like home, market and the two match parents, this state has no key: GetState can't
        // return it, and it is reached through the Parent of its children.
        var profile = new ProfileSectionGameState { Parent = home };
        var market = new MarketSectionGameState { Parent = home };
        // PreMatch, FirstHalf, HalfTime, MatchInteractions, SecondHalf and PostMatch share this
        // one object, so a step from one phase to the next stays under the same parent.
        var match = new MatchGameState { Parent = home };
        // not the same one: whoever leaves a match for the leagues leaves nothing of it on the stage
        var season = new MatchGameState { Parent = home };
        _states = new()
        {
            [EGameState.Initialization] = initialization,
            [EGameState.Welcome] = new WelcomeGameState { Parent = initialization },
            [EGameState.Login] = new LoginGameState { Parent = initialization },
            [EGameState.SignUp] = new SignUpGameState { Parent = initialization },
            [EGameState.UserInfo] = new SetUserInfoGameState { Parent = initialization },
            [EGameState.ForceUpdate] = new ForceUpdateGameState { Parent = initialization },
            [EGameState.ServerMaintenance] = new ServerMaintenanceGameState { Parent = initialization },
            [EGameState.MainMenu] = new MainMenuGameState { Parent = home },
            [EGameState.Ftue] = new FtueGameState { Parent = home },
            [EGameState.PlayerProfile] = new PlayerProfileGameState { Parent = profile },
            [EGameState.ClubProgression] = new ClubProgressionGameState { Parent = home },
            [EGameState.DailyDrills] = new DailyDrillsGameState { Parent = home },
            [EGameState.Collection] = new CollectionGameState { Parent = home },
            [EGameState.SquadCollection] = new SquadCollectionGameState { Parent = market },
            [EGameState.TransferMarket] = new TransferMarketGameState { Parent = market },
            [EGameState.VersusEvent] = new VersusEventGameState { Parent = home },
            [EGameState.Settings] = new SettingsGameState { Parent = profile },
            [EGameState.Division] = new DivisionGameState { Parent = home },
            [EGameState.Explore] = new ExploreGameState { Parent = home },
            [EGameState.FriendsReferralReward] = new FriendsReferralRewardGameState { Parent = home },
            [EGameState.Shop] = new ShopGameState { Parent = market },
            [EGameState.TalentScout] = new TalentScoutGameState { Parent = home },
            [EGameState.Squad] = new SquadGameState { Parent = home },
            [EGameState.QuickMatch] = new QuickMatchGameState { Parent = season },
            [EGameState.PreMatch] = new PreMatchGameState { Parent = match },
            [EGameState.FirstHalf] = new FirstHalfGameState { Parent = match },
            [EGameState.HalfTime] = new HalfTimeGameState { Parent = match },
            [EGameState.MatchInteractions] = new MatchInteractionsGameState { Parent = match },
            [EGameState.SecondHalf] = new SecondHalfGameState { Parent = match },
            [EGameState.PostMatch] = new PostMatchGameState { Parent = match },
        };
    }

    /// <summary>
    /// A key without a row throws KeyNotFoundException, so a new EGameState value needs its row
    /// before anything asks for it.
    /// </summary>
    public VelmoraGameState GetState(EGameState state) => _states[state];
}
