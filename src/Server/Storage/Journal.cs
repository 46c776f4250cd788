using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Velmora.Server.Storage;

/// <summary>
/// The latest changes, which the file of the players hasn't taken in yet. SQLite drops what it can't read of them without a word, so they are
/// checked first against the index beside them: a killed server leaves there how many pages there are, and a sum of all their bytes.
/// </summary>
static class Journal
{
    const int Header = 32, HeaderInSum = 24, PageHeader = 24, PageHeaderInSum = 8;

    /// <param name="Pages">Written for good.</param>
    /// <param name="Moved">How many of them the file of the players has already.</param>
    readonly record struct Index(int Pages, int Moved, int PageSize, Sum Sum)
    {
        public long Length => Header + (long)Pages * (PageHeader + PageSize);
    }

    readonly record struct Sum(uint First, uint Second)
    {
        public Sum With(ReadOnlySpan<byte> bytes)
        {
            var (first, second) = (First, Second);
            for (var i = 0; i < bytes.Length; i += 8)
            {
                first += BinaryPrimitives.ReadUInt32LittleEndian(bytes[i..]) + second;
                second += BinaryPrimitives.ReadUInt32LittleEndian(bytes[(i + 4)..]) + first;
            }
            return new(first, second);
        }
    }

    public static bool IsDamaged(string file)
    {
        // a machine that lost its power may have kept an index that is older than the journal
        if (!File.Exists(Beside(file)) || DateTime.UtcNow - File.GetLastWriteTimeUtc(Beside(file)) > TimeSpan.FromMilliseconds(Environment.TickCount64))
            return false;
        if (ReadIndex(File.ReadAllBytes(Beside(file))) is not { } index || index.Moved >= index.Pages)
            return false;
        return !File.Exists(file) || File.ReadAllBytes(file) is var journal && (journal.Length < index.Length || SumOf(journal, index) != index.Sum);
    }

    static string Beside(string file) => file[..^"wal".Length] + "shm";

    /// <summary>None when it isn't whole, or from a machine with another order of bytes.</summary>
    static Index? ReadIndex(ReadOnlySpan<byte> index)
    {
        const int Head = 48, SumInHead = 40, Moved = 96;
        if (index.Length < Moved + 4 || !BitConverter.IsLittleEndian || index[13] != 0)
            return null;
        var numbers = MemoryMarshal.Cast<byte, uint>(index[..(Moved + 4)]);
        return default(Sum).With(index[..SumInHead]) == new Sum(numbers[SumInHead / 4], numbers[SumInHead / 4 + 1]) && index[..Head].SequenceEqual(index[Head..(2 * Head)])
            ? new((int)numbers[4], (int)numbers[Moved / 4], BitConverter.ToUInt16(index[14..]), new(numbers[6], numbers[7]))
            : null;
    }

    static Sum SumOf(ReadOnlySpan<byte> journal, Index index)
    {
        var sum = default(Sum).With(journal[..HeaderInSum]);
        for (var (i, at) = (0, Header); i < index.Pages; i++, at += PageHeader + index.PageSize)
            sum = sum.With(journal.Slice(at, PageHeaderInSum)).With(journal.Slice(at + PageHeader, index.PageSize));
        return sum;
    }
}
