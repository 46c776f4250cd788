/*
 * Runs the loop that fetches a token and pushes loading times, and checks how it treats a refused
 * token, a token without an end and an unencrypted endpoint. Push starts the loop in the
 * background and hands back the source that stops it, so the tests that use it cancel at their
 * end.
 */
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public class MetricsPushJourneys
{
    const string TokenRequest = "reporting/token/";

    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task The_loading_times_reach_the_server_also_when_it_refuses_the_stored_token(bool hasStoredToken)
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var secrets = player.Get<SecureStore>();
        if (hasStoredToken)
        {
            secrets.Set(MetricsPush.TokenKey, "of another server");
            // The deadline lies a day ahead, so the foreign token looks valid and has to be
            // refused by the server before a new one is fetched.
            secrets.Set(MetricsPush.DeadlineKey, $"{player.Now.AddDays(1).ToUnixTimeMilliseconds()}");
        }
        using var end = Push(player);

        var file = Path.Combine(player.Folder, "server", "metrics", player.Get<QueryManager>().GetDeviceId() + ".txt");
        var pushed = "";
        // the pusher follows the true time
        for (var tries = 0; tries < 400 && !pushed.Contains("auth_attempt 1"); tries++)
        {
            await Task.Delay(50);
            await player.Pass(0.05);
            if (File.Exists(file)) pushed = File.ReadAllText(file);
        }
        Assert.Contains("InitialLoading_count 1", pushed);
        Assert.Contains("MainMenuGameStateOnLoad_count 1", pushed);
        // One request in both cases: the first token without a stored one, the replacement with
        // it.
        Assert.Equal(1, player.Line.Count(TokenRequest));

        var token = secrets.GetText(MetricsPush.TokenKey);
        await player.Skip(TimeSpan.FromHours(1));
        await player.Until(() => secrets.GetText(MetricsPush.TokenKey) != token, "get a new token");
        end.Cancel();
    }

    [AvaloniaFact]
    public async Task A_token_without_an_end_is_not_kept_and_asked_for_again_after_five_seconds()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        player.Line.Answer(TokenRequest, new { token = "endless" });
        player.ExpectError("No token for the metrics");
        using var end = Push(player);

        await player.Pass(7);

        // Requests at 0 and 5 seconds make two within the 7 that pass.
        Assert.Equal((2, false), (player.Line.Count(TokenRequest), player.Get<SecureStore>().Has(MetricsPush.TokenKey)));
        end.Cancel();
    }

    [AvaloniaFact]
    public async Task No_credentials_go_over_an_open_line_to_another_machine()
    {
        await using var player = Journey.Start();
        await player.Find<SignupView>();
        player.Get<BackEndEndpointConfig>().Initialize(new BackEndEndpoint(BackEndEndpointType.Production, new("http://game.test")));
        player.ExpectError("only pushed over https");

        // The token given here can't be canceled, so the wait ends just because the method returns
        // by itself.
        await player.While(player.Get<MetricsPush>().InitializeMetricsAndRunMetricPusherLoop(CancellationToken.None));

        Assert.Equal(0, player.Line.Count(TokenRequest));
    }

    static CancellationTokenSource Push(Journey player)
    {
        var end = new CancellationTokenSource();
        Detached.Run(() => player.Get<MetricsPush>().InitializeMetricsAndRunMetricPusherLoop(end.Token));
        return end;
    }
}
