using System.Net;

namespace Velmora.Game.Backend;

/// <summary>The proxy that this machine is set to use, but never on the way to the machine itself: the game's own server runs there.</summary>
sealed class OutsideProxy : IWebProxy
{
    public ICredentials? Credentials { get => HttpClient.DefaultProxy.Credentials; set => HttpClient.DefaultProxy.Credentials = value; }

    public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);

    public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
}
