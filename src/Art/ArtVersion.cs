namespace Velmora.Art;

public static class ArtVersion
{
    /// <summary>Goes up whenever something is drawn differently. It is part of the name of every picture that is kept, so older ones are made and fetched anew.</summary>
    public const string Number = "1";
}
