namespace Velmora.Game.Backend;

/// <summary>One call to the server, which answers with a <typeparamref name="T"/>.</summary>
public abstract class BackendRequest<T>
{
    /// <summary>Where the result stands in the answer's data, as names with dots between them; empty when it is the whole data.</summary>
    public virtual string ResultPath => "";

    /// <summary>False for what is asked before there is a player: it goes out without the player's token.</summary>
    public virtual bool NeedsPlayer => true;

    /// <summary>It may change what the server knows of the player. All others only ask.</summary>
    public abstract bool IsChange { get; }

    /// <summary>The player can change the answer. False for what is so for everybody.</summary>
    public virtual bool IsPersonal => true;

    /// <summary>When the server can't be reached, a quiet request leaves it to its caller; any other tells the player and leads him away.</summary>
    public virtual bool IsQuiet => false;

    /// <summary>Sent beside those that every request carries.</summary>
    public virtual IReadOnlyDictionary<string, string> Headers => new Dictionary<string, string>();

    public abstract string GetUrl(BackEndEndpoint endpoint);

    public abstract string GetBody();
}
