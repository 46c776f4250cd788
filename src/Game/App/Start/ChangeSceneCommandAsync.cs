using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>Puts the scene with this catalogue key on the stage, in the place of the last one. Once begun it is not called off.</summary>
public sealed class ChangeSceneCommandAsync(string sceneName, ContentCatalogue catalogue, ISceneObjectInstantiator instantiator, GameStage stage) : BaseCommandAsync
{
    public override async Task ExecuteAsync(CancellationToken token)
    {
        Progress = 0;
        stage.ShowScene(instantiator.Instantiate(await catalogue.LoadAsync<Template>(sceneName)));
        Progress = 1;
    }
}
