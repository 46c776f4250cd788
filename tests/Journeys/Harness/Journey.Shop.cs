namespace Velmora.Tests;

// The shop on the way. The journey's own server makes no offer of two teams, unless it is asked to.
public sealed partial class Journey
{
    /// <summary>Lets days pass until an offer of two teams has just begun; it runs for five days. The game hears of it when it next asks.</summary>
    public async Task SkipToTwoTeamOffer()
    {
        Server!.Switches.TwoTeamOffers = true;
        var days = (Now.AddDays(1) - DateTimeOffset.UnixEpoch).Days;
        await Skip(DateTimeOffset.UnixEpoch.AddDays((days / 7 + 1) * 7).AddHours(1) - Now);
    }
}
