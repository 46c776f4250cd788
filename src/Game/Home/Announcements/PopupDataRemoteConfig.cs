using Velmora.Game.App;

namespace Velmora.Game.Home;

/// <summary>What the server announces under one key.</summary>
public sealed class PopupDataRemoteConfig
{
    public List<PopupData> PopupData { get; set; } = [];
}

/// <summary>One announcement. It is shown between its dates, on the screens of its context; times are UTC.</summary>
public sealed class PopupData
{
    const string Everywhere = "Global";

    /// <summary>Players who have seen it are remembered under this name.</summary>
    public string UniqueID { get; set; } = "";

    /// <summary>"Android" or "iOS" when it concerns only players there.</summary>
    public string? OS { get; set; }

    public bool IsMaintenancePopup { get; set; }

    /// <summary>The maintenance is on whatever the dates say.</summary>
    public bool IsMaintenanceInProgress { get; set; }

    /// <summary>Players may close the notice and go on. Never true for a maintenance of the whole game.</summary>
    public bool MaintenanceCanClose { get; set; }

    public string? IconID { get; set; }
    public bool AppearOnce { get; set; }
    public bool OncePerDay { get; set; }

    /// <summary>The announcement is about this pack, and shown only while it is on special offer.</summary>
    public string? CardPackMachineName { get; set; }

    public DateTime? StartDate { get; set; }
    public DateTime? EndDate { get; set; }
    public string? MinVersion { get; set; }
    public string? MaxVersion { get; set; }
    public List<string>? Context { get; set; }
    public List<LocalizedText>? TitleText { get; set; }
    public List<LocalizedText>? DescriptionText { get; set; }
    public List<LocalizedImage>? ImageURL { get; set; }
    public List<CTAData>? CTA { get; set; }

    /// <summary>What analytics call it. Without one they don't hear of it.</summary>
    public string? AnalyticSubject { get; set; }

    public bool IsContextGlobal => Context?.Contains(Everywhere) == true;

    /// <summary>Whoever meets it can't play on until the maintenance is over.</summary>
    public bool IsBlocking => IsMaintenancePopup && (IsContextGlobal || !MaintenanceCanClose);

    public bool Concerns(string context) => IsContextGlobal || Context?.Contains(context) == true;

    /// <summary>Meant for players of this version at this time. A limit that is no version limits nothing.</summary>
    public bool IsCurrent(DateTime now, Version version)
    {
        if (OS is "Android" or "iOS") return false;
        if (Version.TryParse(MinVersion, out var lowest) && version < lowest) return false;
        if (Version.TryParse(MaxVersion, out var highest) && version > highest) return false;
        if (IsMaintenancePopup && IsMaintenanceInProgress) return true;
        return (StartDate != null || EndDate != null) && !(StartDate > now) && !(EndDate < now);
    }

    public string GetTitleText(string language) => Find(TitleText, language);

    public string GetDescriptionText(string language) => Find(DescriptionText, language);

    public string GetLocalizedImageURL(string language) =>
        (ImageURL?.Find(image => image.Language == language) ?? ImageURL?.FindLast(image => image.Language == "en"))?.URL ?? "";

    static string Find(List<LocalizedText>? texts, string language) =>
        (texts?.Find(text => text.Language == language) ?? texts?.FindLast(text => text.Language == "en"))?.Text ?? "";
}

public sealed record LocalizedText(string? Language, string? Text);

public sealed record LocalizedImage(string? Language, string? URL);

/// <summary>A button of an announcement.</summary>
public sealed record CTAData(string? Link, List<LocalizedText>? Text)
{
    /// <summary>Leads to another screen of the game, not out of it.</summary>
    public bool IsDeepLink => Link?.StartsWith(DeeplinkConfig.Scheme, StringComparison.Ordinal) == true;

    /// <summary>Empty when the button isn't meant for players of this language.</summary>
    public string GetCTAText(string language) => Text?.Find(text => text.Language == language)?.Text ?? "";
}
