namespace Velmora.Game.Tutorial;

/// <summary>A few sentences of the guide, shown one after the other.</summary>
public sealed class PopupAsset
{
    public required PopupSentence[] Sentences { get; init; }
    public EPopupSize Size { get; init; }
}

public enum EPopupSize
{
    Small = 0,
    Big = 1,
}

public sealed class PopupSentence
{
    public required string TexteLoc { get; init; }
    public bool HasTitle { get; init; }
    public string TitleLoc { get; init; } = "";

    /// <summary>It goes by itself, after <see cref="Timer"/> seconds.</summary>
    public bool UseTimer { get; init; }

    public double Timer { get; init; } = 3;
}
