using Autofac;
using Prometheus;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Home;

namespace Velmora.Game.Composition;

/// <summary>What takes long only the first time, done once for nothing. It touches no control and nothing of the player's, so any thread may do it.</summary>
public static class Rehearsal
{
    public static void OfContainer()
    {
        var builder = new ContainerBuilder();
        builder.Service<Bus>();
        using (var container = builder.Build()) container.Resolve<Bus>();
        PlatformServices.Register(new ContainerBuilder());
        GameServices.Register(new ContainerBuilder());
    }

    public static void OfMetrics() => Metrics.WithCustomRegistry(Metrics.NewCustomRegistry()).CreateHistogram("first", "").Observe(0);

    public static void OfRecords()
    {
        var catalogue = new ContentCatalogue();
        catalogue.AddFolder(Path.Combine(DataFolder.Content, "configs"));
        catalogue.Load<NetworkSettings>(nameof(NetworkSettings));
        catalogue.Load<SettingsLanguagesConfig>(nameof(SettingsLanguagesConfig));
    }

    public static async Task OfRequests(string server)
    {
        using var client = HttpService.CreateClient();
        var question = new GetServerTimeQuery();
        var catalogue = client.GetStringAsync(server + "/bundles/catalogue.json");
        using var answer = await client.PostAsync(server + "/graphql", new StringContent(question.GetBody()));
        BackendJson.ReadAnswer<DateTime?>(await answer.Content.ReadAsStringAsync(), question.ResultPath);
        await catalogue;
    }

    public static void OfAnswers()
    {
        new GetAllUserDataQuery().GetBody();
        BackendJson.Prepare(typeof(GetAllUserDataResponse));
    }
}
