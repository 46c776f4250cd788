namespace Velmora.Game.Framework;

/// <summary>For developers who want to see the start's download again and again.</summary>
/// <param name="ClearCacheBeforeDownload">Each start forgets the first screens' bundles, and downloads them anew.</param>
/// <param name="SimulateDownload">Each start first pretends to download for ten seconds.</param>
public sealed record RemoteAssetConfig(bool ClearCacheBeforeDownload = false, bool SimulateDownload = false);
