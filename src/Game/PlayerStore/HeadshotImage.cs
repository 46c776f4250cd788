using Avalonia;
using Avalonia.Controls;
using Velmora.Game.Backend;

namespace Velmora.Game.PlayerStore;

/// <summary>The place of a card where the footballer's face shows.</summary>
public sealed class HeadshotImage : Image, IDisposable
{
    public static readonly StyledProperty<bool> IsLoadingProperty = AvaloniaProperty.Register<HeadshotImage, bool>(nameof(IsLoading));

    [Inject] readonly HeadshotLoader _loader = null!;

    ImageAssetSource? _source;
    int _wish;

    protected override Type StyleKeyOverride => typeof(Image);

    /// <summary>How many pixels the face has across: enough for a card of a list, unless somebody needs more.</summary>
    public int Pixels { get; set; } = 256;

    public bool IsLoading { get => GetValue(IsLoadingProperty); private set => SetValue(IsLoadingProperty, value); }

    /// <summary>Shows a face as soon as it is there. The newest wish holds; nothing leaves the place empty.</summary>
    public void Load(ImageAssetSource? source)
    {
        if (source?.Hash == _source?.Hash && (Source != null || IsLoading)) return;
        ReleaseIcon();
        _source = source;
        if (source != null) Detached.Run(() => Show(source, ++_wish));
    }

    public void ReleaseIcon()
    {
        if (_source == null) return;
        Source = null;
        IsLoading = false;
        _loader.ReleaseIcon(_source, Pixels);
        _source = null;
    }

    public void Dispose() => ReleaseIcon();

    async Task Show(ImageAssetSource source, int wish)
    {
        IsLoading = true;
        var face = await _loader.RetrieveIconAsync(source, Pixels);
        // an older wish for the same face was given back meanwhile, and its picture with it
        if (_source == source && _wish == wish) (Source, IsLoading) = (face, false);
    }
}
