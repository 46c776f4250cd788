using SDL;
using Velmora.Engine.Studio;

namespace Velmora.Engine;

/// <summary>
/// The game's sounds as files. They are made once on each machine, by one thread that stands back behind everything else; a newer program makes its own.
/// </summary>
sealed class SoundFiles : IDisposable
{
    const int HeaderLength = 44;

    readonly string _folder;
    readonly Lock _lock = new();
    readonly List<Recipe> _missing = [];
    bool _isClosed;

    public SoundFiles(string folder)
    {
        _folder = Path.Combine(folder, typeof(SoundBook).Module.ModuleVersionId.ToString("N"));
        _missing.AddRange(SoundBook.All.Where(recipe => !IsWhole(PathOf(recipe))));
    }

    /// <summary>Makes the missing sounds in the background, in the order of the book.</summary>
    public void Prepare()
    {
        if (_missing.Count == 0) return;
        new Thread(MakeAll) { Name = "Sound studio", IsBackground = true }.Start();
    }

    /// <summary>The samples of a sound; null while it isn't made yet, and then it is made next.</summary>
    public Stream? Open(Recipe recipe)
    {
        var file = PathOf(recipe);
        if (IsWhole(file))
            return new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete, bufferSize: 0) { Position = HeaderLength };
        Hurry(candidate => candidate == recipe);
        return null;
    }

    /// <summary>Makes these sounds before the others.</summary>
    public void Hurry(Func<Recipe, bool> wanted)
    {
        lock (_lock)
        {
            var first = _missing.Where(wanted).ToList();
            _missing.RemoveAll(first.Contains);
            _missing.InsertRange(0, first);
        }
    }

    /// <summary>Nothing is written any more.</summary>
    public void Dispose()
    {
        lock (_lock) _isClosed = true;
    }

    /// <summary>Its header tells its true length. A damaged file would be played as noise.</summary>
    static bool IsWhole(string file)
    {
        if (!File.Exists(file)) return false;
        using var reader = new BinaryReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete, bufferSize: 0));
        return reader.BaseStream.Length >= HeaderLength && "RIFF"u8.SequenceEqual(reader.ReadBytes(4)) && reader.ReadInt32() == reader.BaseStream.Length - 8;
    }

    void MakeAll()
    {
        SDL3.SDL_SetCurrentThreadPriority(SDL_ThreadPriority.SDL_THREAD_PRIORITY_LOW);
        try
        {
            while (Next() is { } recipe)
                // on a full disk the sounds that are there play, the others stay silent
                if (!Keep(recipe, recipe.Render()))
                    return;
            if (_isClosed) return;
            RemoveOlder();
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure);
        }
    }

    Recipe? Next()
    {
        lock (_lock)
        {
            if (_isClosed || _missing is not [var recipe, ..]) return null;
            _missing.RemoveAt(0);
            return recipe;
        }
    }

    bool Keep(Recipe recipe, Clip clip)
    {
        lock (_lock) return !_isClosed && SafeFile.Keep(PathOf(recipe), clip.SaveWav);
    }

    void RemoveOlder()
    {
        foreach (var folder in Directory.GetDirectories(Path.GetDirectoryName(_folder)!))
            if (folder != _folder && Guid.TryParseExact(Path.GetFileName(folder), "N", out _))
                Directory.Delete(folder, recursive: true);
    }

    string PathOf(Recipe recipe) => Path.Combine(_folder, recipe.Name + ".wav");
}
