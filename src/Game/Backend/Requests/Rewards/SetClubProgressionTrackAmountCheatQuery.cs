namespace Velmora.Game.Backend;

/// <summary>For developers: the club has this many supporters.</summary>
public sealed class SetClubProgressionTrackAmountCheatQuery(int supportersCount) : BackendMutation<object>(
    "debug.resetClubProgression",
    "mutation Debug($input: ResetClubProgressionInput!) { debug { resetClubProgression(input: $input) { status } } }",
    new { input = new { supportersCount } });
