using Avalonia.Metadata;

// one prefix serves all layouts: xmlns:game="urn:velmora"
[assembly: XmlnsDefinition("urn:velmora", "Velmora.Game.Framework")]
[assembly: XmlnsDefinition("urn:velmora", "Velmora.Game.App")]
[assembly: XmlnsDefinition("urn:velmora", "Velmora.Game.Backend")]
[assembly: XmlnsDefinition("urn:velmora", "Velmora.Game.Account")]
[assembly: XmlnsDefinition("urn:velmora", "Velmora.Game.PlayerStore")]
[assembly: XmlnsDefinition("urn:velmora", "Velmora.Game.GameStates")]
[assembly: XmlnsDefinition("urn:velmora", "Velmora.Game.UI")]
[assembly: XmlnsDefinition("urn:velmora", "Velmora.Game.Cards")]
[assembly: XmlnsDefinition("urn:velmora", "Velmora.Game.Squad")]
[assembly: XmlnsDefinition("urn:velmora", "Velmora.Game.Matches")]
[assembly: XmlnsDefinition("urn:velmora", "Velmora.Game.MatchScreens")]
[assembly: XmlnsDefinition("urn:velmora", "Velmora.Game.Leagues")]
[assembly: XmlnsDefinition("urn:velmora", "Velmora.Game.Rewards")]
[assembly: XmlnsDefinition("urn:velmora", "Velmora.Game.Shop")]
[assembly: XmlnsDefinition("urn:velmora", "Velmora.Game.Home")]
[assembly: XmlnsDefinition("urn:velmora", "Velmora.Game.Daily")]
