using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Velmora.Server.GraphQl;
using Velmora.Server.Storage;

namespace Velmora.Server.Players;

/// <summary>How players and their cards are written down.</summary>
static class PlayerDocument
{
    /// <summary>Each leads from one version to the next. A new member with a default needs none; one that goes, or changes its name or meaning, does.</summary>
    static readonly Action<JsonObject>[] Steps =
    [
        player => player.Remove("Cards"),
        PassTutorials,
    ];

    /// <summary>A member that this server doesn't know would be lost at the next change.</summary>
    static readonly JsonSerializerOptions Json = new() { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };

    public static int Version => Steps.Length;

    /// <summary>Learning the document's shape takes a tenth of a second, which the first sign-in needn't wait for.</summary>
    public static void Prepare()
    {
        Json.MakeReadOnly(populateMissingResolver: true);
        Json.GetTypeInfo(typeof(Player));
        Json.GetTypeInfo(typeof(OwnedCard));
    }

    public static byte[] Write<T>(T value) => JsonSerializer.SerializeToUtf8Bytes(value, Json);

    public static T Read<T>(byte[] document) => JsonSerializer.Deserialize<T>(document, Json)!;

    /// <summary>Reads what any earlier server has stored, and refuses what a later one has.</summary>
    public static Player TakeOver(byte[] document, IEnumerable<byte[]> cards)
    {
        var stored = JsonNode.Parse(document)!.AsObject();
        var version = (int?)stored[nameof(Player.Version)] ?? 0;
        if (version > Version)
            throw TooNew();
        foreach (var step in Steps.Skip(version))
            step(stored);
        stored[nameof(Player.Version)] = Version;
        try
        {
            var player = stored.Deserialize<Player>(Json)!;
            player.Cards.AddRange(cards.Select(Read<OwnedCard>));
            return player;
        }
        catch (JsonException)
        {
            throw TooNew();
        }
    }

    /// <summary>He began when there were none.</summary>
    static void PassTutorials(JsonObject player)
    {
        player["FtueCompleted"] = true;
        player["Tutorial"] = new JsonObject { ["StaminaAt"] = player["Created"]!.DeepClone(), ["UpgradeAt"] = player["Created"]!.DeepClone() };
    }

    static Refusal TooNew() => new(Migration.TooNew, "newer_data");
}
