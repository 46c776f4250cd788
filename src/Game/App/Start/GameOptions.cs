using System.Globalization;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>What the program that hosts the game decides for it.</summary>
/// <param name="Data">Where the log, and the pictures and sounds that the game makes itself, are kept.</param>
/// <param name="FindServer">Gives the game server's address; starts the server first when it runs inside the program.</param>
/// <param name="Quit">Ends the program.</param>
public sealed record GameOptions(DataFolder Data, Func<Task<Uri>> FindServer, Action Quit, SoundDriver Sound = SoundDriver.Machine)
{
    /// <summary>The server that the player has named; none for the one inside the program.</summary>
    public string? Server { get; init; }

    /// <summary>Where settings, sign-in and downloads are kept. Each named server has its own: a guest's only key must not be lost to that of another one.</summary>
    public DataFolder Player => Server == null ? Data : new DataFolder(Data.File("servers", Uri.EscapeDataString(Server.TrimEnd('/'))));

    /// <summary>Keeps the screen awake until the result is disposed; gives nothing where that can't be done.</summary>
    public Func<Task<IDisposable?>> KeepAwake { get; init; } = () => Task.FromResult<IDisposable?>(null);

    /// <summary>Shows the reminders.</summary>
    public INotificationTray Tray { get; init; } = new LogTray();

    /// <summary>Opens the browser in place of the window's own way. False when none has opened.</summary>
    public Func<Uri, Task<bool>>? OpenPage { get; init; }

    /// <summary>What the machine speaks. The game does too, as far as it can, until the player chooses a language.</summary>
    public CultureInfo Culture { get; init; } = CultureInfo.InvariantCulture;

    /// <summary>Without it the game is as on a machine that has no fonts for other scripts.</summary>
    public bool UsesMachineFonts { get; init; } = true;

    /// <summary>Stands for the player's consent to records until he has chosen himself. Without it he is asked at the start.</summary>
    public bool? Consent { get; init; }

    /// <summary>The text of another script for the tutorial than the game's own.</summary>
    public string? TutorialScript { get; init; }

    /// <summary>Holds over the installed choice.</summary>
    public EHomeScreen? Home { get; init; }

    /// <summary>Makes what carries the requests.</summary>
    public Func<HttpClient> CreateHttpClient { get; init; } = HttpService.CreateClient;
}
