/*
 * Serves pictures by name, such as "crests/home-7.png". The constructor only registers a drawing
 * function for each name; nothing is drawn until Find asks for it. Find shares one task among
 * those who ask for the same name, and Draw either reuses a whole file on disk or draws and writes
 * one. The static methods build the paths for clients, and their names must match the keys that
 * the constructor registers, or Find returns null.
 */
using System.Collections.Concurrent;
using Velmora.Art;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Footballer = Velmora.Server.Content.Footballer;

namespace Velmora.Server.Pictures;

/// <summary>Faces and crests. Each is drawn when it is first asked for and kept on disk.</summary>
sealed class Gallery
{
    public const string Faces = Root + "faces/";

    const string Root = $"/pictures/{ArtVersion.Number}/";
    const int PlayerCrests = 200, Avatars = 60;

    readonly string _folder;
    readonly Dictionary<string, Func<byte[]>> _drawings = [];
    readonly ConcurrentDictionary<string, Lazy<Task<string>>> _files = [];
    readonly Desks _desks = new(share: 0.5);

    public Gallery(World world, GameServerOptions options)
    {
        _folder = Path.Combine(options.PictureFolder, ArtVersion.Number);
        foreach (var f in world.Footballers)
            _drawings[$"faces/{Face(f)}"] = () => Portraits.Png(Sitter(world, f));
        foreach (var league in world.Ladder.Regions.SelectMany(region => region.Leagues))
            AddStory(world, league);
        foreach (var club in world.Clubs)
            _drawings[$"crests/{club.Art}.png"] = () => Crests.Png(club.Art, club.Initials);
        for (var i = 0; i < PlayerCrests; i++)
            AddPlayerCrest($"home-{i}");
        for (var i = 0; i < Avatars; i++)
            AddAvatar($"avatar-{i}");
    }

    public static string Face(Footballer footballer) => $"{footballer.Art}.png";

    public static ServedPath Crest(string art) => new($"{Root}crests/{art}.png");

    /// <summary>
    /// The same player id leads to the same avatar, from 0 to 59, so the choice needn't be stored.
    /// </summary>
    public static ServedPath Avatar(string player) => new($"{Root}avatars/avatar-{new Dice(player).Below(Avatars)}.png");

    public static ServedPath Guide(League league) => new($"{Root}guides/{league.Name}.png");

    /// <summary>The league's three best.</summary>
    public static ServedPath Stars(League league) => new($"{Root}stars/{league.Name}.png");

    /// <summary>A crest for a player's club.</summary>
    public static string AnyCrest(Dice dice) => $"home-{dice.Below(PlayerCrests)}";

    /// <summary>The file of a picture; null when there is no such picture.</summary>
    public async Task<string?> Find(string name)
    {
        if (!_drawings.TryGetValue(name, out var draw))
            return null;
        try
        {
            // GetOrAdd may build a Lazy on several threads but keeps one, and only that one is
            // started, so simultaneous requests share a single drawing.
            return await _files.GetOrAdd(name, _ => new(() => Draw(name, draw))).Value;
        }
        catch
        {
            // A failed task would otherwise stay in the dictionary and fail later requests too;
            // with it gone, the next one tries again.
            _files.TryRemove(name, out _);
            throw;
        }
    }

    static Art.Footballer Sitter(World world, Footballer f) => new(f.Art, f.Gender == "F", world.Economy.Year - f.Born.Year, f.Country, f.Club.Art);

    void AddStory(World world, League league)
    {
        // This query runs when a picture is drawn, not here. True sorts above false, so
        // footballers of the league's own country come first, and among them the highest overall.
        var best = world.Footballers.Where(f => f.Club.League == league.Id).OrderByDescending(f => f.Country == league.Code).ThenByDescending(f => f.Overall);
        _drawings[$"stars/{league.Name}.png"] = () => CardFans.Png([.. best.Take(3).Select(f => Sitter(world, f))]);
        _drawings[$"guides/{league.Name}.png"] = () =>
            Portraits.Png(new(league.Guide, league.GuideGender == "F", league.GuideAge, best.First().Club.Country, league.Name), size: 1024);
    }

    void AddPlayerCrest(string art) => _drawings[$"crests/{art}.png"] = () => Crests.Png(art, "");

    void AddAvatar(string art) => _drawings[$"avatars/{art}.png"] = () => Portraits.Png(new(art, art.Length % 2 == 0, 45, null, art));

    async Task<string> Draw(string name, Func<byte[]> draw)
    {
        var file = Path.Combine(_folder, name);
        if (PictureFile.IsWhole(file))
            return file;
        var picture = await _desks.Work(draw);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        // The picture gets its final name only once it is written in full, so a write cut short
        // leaves nothing under that name.
        var draft = $"{file}.{Guid.NewGuid():N}";
        try
        {
            await File.WriteAllBytesAsync(draft, picture);
            File.Move(draft, file, overwrite: true);
            return file;
        }
        finally
        {
            // a full disk leaves a part of it
            File.Delete(draft);
        }
    }
}
