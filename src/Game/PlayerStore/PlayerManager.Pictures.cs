using Avalonia.Media;
using Avalonia.Media.Imaging;
using Material.Icons;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.PlayerStore;

/// <summary>The pictures of the player, of his club and of his opponent.</summary>
public sealed partial class PlayerManager
{
    public IImage? PlayerProfilePicture => _data.ProfilePicture;

    public IImage? ClubCrest => _data.ClubCrest;

    /// <summary>Stands where somebody has no picture.</summary>
    public IImage DefaultProfilePicture => field ??= new DrawingImage(
        new GeometryDrawing { Geometry = new IconExtension(MaterialIconKind.Account).ProvideValue(), Brush = Brushes.LightSteelBlue });

    /// <summary>Takes over the player's club, and its crest as soon as it is there.</summary>
    public void SetUserClub(UserClub club)
    {
        var data = _data;
        data.Club = club;
        Detached.Run(() => LoadClubCrest(data));
    }

    /// <summary>Stands for the player until <see cref="LoadOwnPictures"/>.</summary>
    public void SetFtueProfilePicture(IImage avatar) => _data.ProfilePicture = avatar;

    public void SetFtueUserClub(UserClub club, IImage crest) => (_data.Club, _data.ClubCrest) = (club, crest);

    public Task LoadOwnPictures() => Task.WhenAll(LoadPlayerProfile(_data), LoadClubCrest(_data));

    /// <summary>Tries again for a crest that hasn't come.</summary>
    public Task LoadLocalPlayerClubCrest() => ClubCrest == null ? LoadClubCrest(_data) : Task.CompletedTask;

    public async Task LoadOpponentClubCrest()
    {
        if (_data.OpponentSquad is { SquadClubInfo: { } club } opponent) opponent.ClubCrest = await _cacheService.LoadTextureFromUrl(club.CrestUrl);
    }

    public async Task LoadOpponentProfile(string url)
    {
        if (_data.OpponentSquad is { } opponent) opponent.Profile = await _cacheService.LoadTextureFromUrl(url);
    }

    public Task<Bitmap?> LoadClubCrestByURL(string url) => _cacheService.LoadTextureFromUrl(url);

    async Task LoadPlayerProfile(PlayerData data) => data.ProfilePicture = await _cacheService.LoadTextureFromUrl(data.Details?.ProfilePictureUrl);

    async Task LoadClubCrest(PlayerData data) => data.ClubCrest = await _cacheService.LoadTextureFromUrl(data.Club?.CrestUrl) ?? data.ClubCrest;
}
