using System.Security.Cryptography;

namespace Velmora.Game.App;

/// <summary>The token under which a server could reach this machine. It is made here and goes with the sign-in; nothing is ever pushed.</summary>
public sealed class PushNotificationsService(SecureStore secrets, NotificationPermission permission, Bus bus) : IDisposable
{
    public const string StoredTokenKey = "PUSH_NOTIF_TOKEN";

    IDisposable? _focus;

    /// <summary>None before the start.</summary>
    public string? PushToken { get; private set; }

    /// <summary>Never waits for the player.</summary>
    public void Initialize(IProgress<float> progress)
    {
        progress.Report(0);
        PushToken = secrets.GetText(StoredTokenKey) is { Length: > 0 } known ? known : RandomNumberGenerator.GetHexString(64, lowercase: true);
        _focus = bus.Subscribe<ApplicationFocus>(focus =>
        {
            if (focus.IsFocused) StoreToken();
        });
        progress.Report(1);
    }

    public void AskPermission()
    {
        if (!permission.IsGranted) Detached.Run(permission.Request);
        StoreToken();
    }

    public void Dispose() => _focus?.Dispose();

    void StoreToken()
    {
        if (PushToken != null && secrets.GetText(StoredTokenKey) != PushToken) secrets.Set(StoredTokenKey, PushToken);
    }
}
