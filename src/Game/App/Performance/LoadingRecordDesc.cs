namespace Velmora.Game.App;

/// <summary>A step of the start. Two are the same only when both members are.</summary>
public readonly record struct LoadingRecordDesc(LoadingRecordName Name, LoadingSource Source);

public enum LoadingGroupLabel
{
    /// <summary>From the first moment to the first screen.</summary>
    InitialLoading = 0,
}

public enum LoadingRecordName
{
    Unknown = 0,
    RemoteServicesConfig = 1,
    RemoteAssetManagerInit = 2,
    ViewServiceInit = 3,
    PoolServiceInit = 4,
    PlatformContainerResolve = 5,
    PushNotificationsServiceInit = 6,
    DownloadPrimaryAssetBundles = 7,
    ConsentSdkInit = 8,
    InitializationGameStateOnEnter = 9,
    WelcomeGameStateAutoLogin = 10,
    MainMenuGameStateOnLoad = 11,
}

public enum LoadingSource
{
    Unknown = 0,
    Memory = 1,

    /// <summary>What was installed with the program.</summary>
    Apk = 2,
    DeviceStorage = 3,
    ExternalStorage = 4,
    Network = 5,
    ShaderCompilation = 6,
}
