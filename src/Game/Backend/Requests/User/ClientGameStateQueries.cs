namespace Velmora.Game.Backend;

/// <summary>The text that the client last stored at the server for this player; nothing before the first time.</summary>
public sealed class GetClientGameStateQuery() : BackendQuery<ClientGameStateOwner>(
    "user", "query User { user { clientGameState { gameState } } }")
{
    public override bool IsQuiet => true;
}

public sealed record ClientGameStateOwner(ClientGameStateText? ClientGameState);

public sealed record ClientGameStateText(string? GameState);

/// <summary>Replaces that text. The answer is what is stored now.</summary>
public sealed class UpdateClientGameStateQuery(string gameState) : BackendMutation<string>(
    "user.updateClientGameState.gameState",
    "mutation User($input:UpdateClientGameStateInput!) { user { updateClientGameState(input: $input) { gameState } } }",
    new { input = new { gameState } })
{
    public override bool IsQuiet => true;
}
