/*
 * Stores the notifications that have a delivery time in a binary file and reads them back.
 * Serialize and Deserialize share one layout: a version byte, a count, then per notification the
 * id, five texts, the badge number and the delivery ticks. Scheduled isn't stored, so what is read
 * back has it false.
 */
namespace Velmora.Game.App;

/// <summary>The file of the notifications that outlast a restart. Their icons aren't kept.</summary>
public sealed class DefaultSerializer(string file)
{
    const byte Version = 1;

    public void Serialize(IEnumerable<PendingNotification> pending) => SafeFile.Keep(file, stream =>
    {
        // Made a list first, because the count is written ahead of the items.
        var timed = pending.Select(one => one.Notification).Where(one => one.DeliveryTime != null).ToList();
        using var writer = new BinaryWriter(stream);
        writer.Write(Version);
        writer.Write(timed.Count);
        foreach (var one in timed)
        {
            Write(writer, one.Id);
            // A null text is stored as "" and comes back as "", not as null.
            foreach (var text in new[] { one.Title, one.Body, one.Subtitle, one.Group, one.Data }) writer.Write(text ?? "");
            Write(writer, one.BadgeNumber);
            writer.Write(one.DeliveryTime!.Value.Ticks);
        }
    });

    /// <summary>A file that is missing or spoilt holds none.</summary>
    public List<GameNotification> Deserialize()
    {
        if (!File.Exists(file)) return [];
        try
        {
            using var reader = new BinaryReader(File.OpenRead(file));
            reader.ReadByte();
            List<GameNotification> saved = [];
            for (var left = reader.ReadInt32(); left > 0; left--) saved.Add(Read(reader));
            return saved;
        }
        catch (Exception failure) when (failure is IOException or FormatException or ArgumentException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"The saved notifications can't be read: {failure.Message}");
            return [];
        }
    }

    /// <summary>
    /// Initializers run from top to bottom, so their order must stay that in which Serialize
    /// writes.
    /// </summary>
    static GameNotification Read(BinaryReader reader) => new()
    {
        Id = ReadNumber(reader),
        Title = reader.ReadString(),
        Body = reader.ReadString(),
        Subtitle = reader.ReadString(),
        Group = reader.ReadString(),
        Data = reader.ReadString(),
        BadgeNumber = ReadNumber(reader),
        DeliveryTime = new DateTime(reader.ReadInt64(), DateTimeKind.Local),
    };

    static int? ReadNumber(BinaryReader reader) => reader.ReadBoolean() ? reader.ReadInt32() : null;

    static void Write(BinaryWriter writer, int? number)
    {
        // The flag tells null from 0: null takes one byte, a number five.
        writer.Write(number.HasValue);
        if (number.HasValue) writer.Write(number.Value);
    }
}
