using Velmora.Game.Backend;

namespace Velmora.Game.Collection;

/// <summary>Asks for the list of all cards, or for the board.</summary>
public readonly record struct ChangeCollectionStateEvent(bool GoToSquadCollection);

/// <summary>Asks the board to lead the player through these sets, while a card waits to be placed in one of them.</summary>
/// <param name="AllSetCount">With those that he hasn't discovered.</param>
public readonly record struct StartSetScrollingEvent(IReadOnlyList<int> SetIds, int AllSetCount, UserFootballer? Footballer);

public readonly record struct OpenSpecificSetEvent(int SetId);

/// <summary>These cards have changed.</summary>
public readonly record struct RefreshUserFootballerData(IReadOnlyList<UserFootballer> UserFootballer);

public readonly record struct ReplacedCard(UserFootballer UserFootballerIn, UserFootballer UserFootballerOut);

/// <summary>A card has filled an empty place of a set.</summary>
public readonly record struct PlacedCard;

/// <summary>The album or the player's progress has come from the server.</summary>
public readonly record struct CollectionFetchedEvent;

public readonly record struct CollectionBoardOpenedAnalyticEvent(bool FromSquadCollection);

public readonly record struct CardPlacedAnalyticEvent(
    string SetName, string CardName, int CanFitSetCount, int CardOverall, string PlayerCountry, string PlayerPosition, string PlayerPositionPrimary,
    int CardNumberInSet, int CardInSetRemaining);

public readonly record struct CardReplacedAnalyticEvent(
    string SetName, string CardNameIn, string CardNameOut, int CanFitSetCountIn, int CanFitSetCountOut, int CardOverallIn, int CardOverallOut,
    int CardNumberInSet, int CardInSetRemaining);

public readonly record struct CollectionSetDiscoveredAnalyticEvent(
    string SetName, string DiscoveryLocation, string DiscoveryType, int CanFitSetCount = 0, string? CardName = null, string? PlayerCountry = null,
    int CardOverall = 0, string? SetNameThatTriggeredTheDiscovery = null);

public readonly record struct CollectionRewardClaimedAnalyticEvent(string RewardType, string FlowerName, int Amount, IReadOnlyList<string> SetsAroundReward);
