namespace Velmora.Game.Backend;

public enum BackEndEndpointType
{
    Staging = 0,
    Production = 1,
    Feat_1 = 2,
    Feat_2 = 3,
    Feat_3 = 4,
    LocalHost = 5,
    Feat_4 = 6,
    Feat_5 = 7,
    Feat_6 = 8,
    Feat_7 = 9,
}

/// <summary>One server environment. Everything that it offers lies below one address.</summary>
public sealed class BackEndEndpoint(BackEndEndpointType type, Uri address)
{
    readonly string _address = address.AbsoluteUri.TrimEnd('/') + "/";

    public BackEndEndpointType Type => type;

    /// <summary>Ends in "/", as do all that a path or an id is appended to.</summary>
    public string PlatformUrl => _address;

    public string GraphQlUri => _address + "graphql";

    /// <summary>Where the two halves of a short match can be fetched without its stream.</summary>
    public string GraphQlShortMatchUri => GraphQlUri;

    public string WebServiceDivisionStreamerUrl => SocketAddress + "match/";

    public string WebServiceLeagueStreamerUrl => SocketAddress + "league-match/";

    /// <summary>With a gift's id, the link that a player shares.</summary>
    public string TalentScoutLinkPrefix => _address + "gift?_p=";

    /// <summary>With an invite code, the link that a player shares.</summary>
    public string FriendsReferralLinkPrefix => _address + "invite?_p=";

    // http becomes ws, https becomes wss
    string SocketAddress => "ws" + _address["http".Length..];
}
