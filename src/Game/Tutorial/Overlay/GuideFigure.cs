/*
 * Draws the guide as a body with a separate head, whose picture and tilt change. Wake starts a
 * Live run for the new line: the head nods and the lips move while Speech is writing, then it
 * calms down and blinks a limited number of times. The token in _line lets the next line, or
 * Dispose, end that run early.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Art;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Tutorial;

/// <summary>Brisa herself: she speaks and nods while her words are written, and blinks now and then for a while after.</summary>
public sealed class GuideFigure : Panel, IDisposable
{
    const double Syllable = 0.085, Blink = 0.13;
    const int Blinks = 8;

    static readonly GuideFace[] Syllables = [GuideFace.Speaking, GuideFace.Murmuring, GuideFace.Smiling, GuideFace.Murmuring, GuideFace.Speaking, GuideFace.Smiling, GuideFace.Murmuring];

    [Inject] readonly Frames _frames = null!;

    readonly Image _body = new();

    /// <summary>It turns where it sits on the neck.</summary>
    readonly Image _head = new() { RenderTransformOrigin = new(0.5, 0.68, RelativeUnit.Relative) };

    CancellationTokenSource? _line;

    public GuideFigure() => Children.AddRange([_body, _head]);

    /// <summary>The text that she speaks while it is being written.</summary>
    public TextTypewriterController? Speech { get; set; }

    /// <summary>A new line has begun.</summary>
    public void Wake()
    {
        // Two runs would fight over the head, so the earlier one is cancelled first. The words
        // must be writing by now: a run that finds them silent at its first look goes straight to
        // the blinks.
        Dispose();
        _body.Source ??= Pictures.GuideBody();
        Show(GuideFace.Smiling);
        if (Durations.Move > TimeSpan.Zero) Detached.Run(() => Live((_line = new()).Token));
    }

    public void Dispose() => _line?.Cancel();

    async Task Live(CancellationToken token)
    {
        var (start, liveliness) = (_frames.GameTime, 0.0);
        await _frames.Until(() =>
        {
            var (time, isSpeaking) = (_frames.GameTime - start, Speech?.IsWriting == true);
            // Full after a sixth of a second, gone half a second after the last letter, so that
            // the nodding swells and fades instead of breaking off.
            liveliness = Math.Clamp(liveliness + _frames.Delta * (isSpeaking ? 6 : -2), 0, 1);
            // At 0.2 seconds, 0.2 / 0.085 gives index 2, Smiling; the row repeats after about 0.6
            // seconds.
            Show(isSpeaking ? Syllables[(int)(time / Syllable) % Syllables.Length] : GuideFace.Smiling);
            _head.RenderTransform = new MatrixTransform(
                Matrix.CreateRotation(Matrix.ToRadians(3 * liveliness * Math.Sin(time * 5))) * Matrix.CreateTranslation(0, 4 * liveliness * (1 - Math.Cos(time * 11)) / 2));
            return !isSpeaking && liveliness == 0;
        }, token);
        for (var blink = 0; blink < Blinks && IsEffectivelyVisible; blink++)
        {
            // Gives 0.5, 3.2, 1.7 and 3.4 seconds before the first four blinks: uneven, but the
            // same for every line.
            await _frames.Delay(0.5 + blink * 1.7 % 3.2 + Math.Min(blink, 1), token);
            Show(GuideFace.Blinking);
            await _frames.TweenAsync(0, 1, TimeSpan.FromSeconds(Blink), _ => { }, token: token);
            Show(GuideFace.Smiling);
        }
    }

    void Show(GuideFace face) => _head.Source = Pictures.GuideHead(face);
}
