using Avalonia.Controls;

namespace Velmora.Game;

/// <summary>The place of a card where the footballer's face shows.</summary>
public sealed class HeadshotImage : Image, IDisposable
{
    HeadshotLoader? _loader;
    ImageAssetSource? _source;

    protected override Type StyleKeyOverride => typeof(Image);

    public void Inject(HeadshotLoader loader) => _loader = loader;

    /// <summary>Shows a face as soon as it is there. The newest wish holds; nothing leaves the place empty.</summary>
    public void Load(ImageAssetSource? source)
    {
        if (source?.Hash == _source?.Hash) return;
        ReleaseIcon();
        _source = source;
        if (source != null) Detached.Run(() => Show(source));
    }

    public void ReleaseIcon()
    {
        if (_source == null) return;
        Source = null;
        _loader!.ReleaseIcon(_source);
        _source = null;
    }

    public void Dispose() => ReleaseIcon();

    async Task Show(ImageAssetSource source)
    {
        var face = await _loader!.RetrieveIconAsync(source);
        if (_source == source) Source = face;
    }
}
