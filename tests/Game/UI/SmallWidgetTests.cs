/*
 * Drives small widgets and checks what a player would see: the running animation, the rendered
 * picture, the final sprite, the bar width and the line breaks. The tests share no state; each
 * builds its own widget and, where rendering or layout matters, a headless window that must be
 * shown first. Time moves only when a test turns its HandClock and steps Frames, and queued UI
 * work is run by hand before a result is read.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless;
using Avalonia.Headless.XUnit;
using Avalonia.Media;
using Avalonia.Media.Imaging;
using Avalonia.Threading;

namespace Velmora.Tests;

public class SmallWidgetTests
{
    [AvaloniaFact]
    public void A_loading_plate_is_animated_only_while_it_is_seen()
    {
        var plate = new Border { Classes = { "skeleton" } };
        var page = new Panel { Children = { new Decorator { Child = plate } } };
        var window = new Window { Content = page };
        window.Show();
        // Jobs run before the tick so that the change of visibility is processed, and again after
        // it so that whatever the tick queued is done when the property is read.
        bool IsAnimated()
        {
            Dispatcher.UIThread.RunJobs();
            AvaloniaHeadlessPlatform.ForceRenderTimerTick();
            Dispatcher.UIThread.RunJobs();
            return plate.IsAnimating(Visual.OpacityProperty);
        }

        Assert.True(IsAnimated());
        // The parent page is hidden, not the plate: the plate's own IsVisible stays true, so the
        // animation has to follow the visibility of its ancestors.
        page.IsVisible = false;
        Assert.False(IsAnimated());
        page.IsVisible = true;
        Assert.True(IsAnimated());
        window.Close();
    }

    [AvaloniaFact]
    public void Of_a_text_that_is_written_nothing_is_seen_before_its_first_letter()
    {
        using var silence = new SoundPlayer(() => SoundTables.Read(Path.Combine(DataFolder.Content, "sounds")), Path.GetTempPath(), SoundDriver.None);
        var words = new TextTypewriterController { Foreground = Brushes.White, FontSize = 40 };
        words.InjectWith(new Frames(new HandClock()), silence);
        var window = new Window { Width = 400, Height = 100, Background = Brushes.Black, Content = words };
        window.Show();
        // Two frames of the same size and content encode to the same bytes, so comparing PNG
        // arrays compares pictures.
        byte[] Picture()
        {
            using var png = new MemoryStream();
            window.CaptureRenderedFrame()!.Save(png, new PngBitmapEncoderOptions());
            return png.ToArray();
        }
        var empty = Picture();

        // These Frames are never stepped, so the text stays at its very start and the window must
        // still match the empty one; Finish then shows letters without any frame passing.
        words.Restart("Tonight it's you.");
        Assert.Equal(empty, Picture());
        words.Finish();
        Assert.NotEqual(empty, Picture());
        window.Close();
    }

    /// <summary>
    /// A step lasts 0.04 s. The visible sheet ends its ten pictures at frame 8, about 0.32 s in;
    /// hidden while Count is 2, it ends in the next step, at 3.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(false, 8)]
    [InlineData(true, 3)]
    public void A_sprite_sheet_ends_once_on_its_last_picture_also_when_it_is_hidden(bool isHidden, int endsInFrame)
    {
        var clock = new HandClock();
        var frames = new Frames(clock);
        var sheet = new UISpritesheetAnimation { Sprites = [.. Enumerable.Range(0, 10).Select(_ => new DrawingImage())] };
        List<long> ends = [];
        sheet.InjectWith(frames);
        sheet.OnFinished += () => ends.Add(frames.Count);

        sheet.Play();
        while (frames.Count < 20)
        {
            if (isHidden && frames.Count == 2) sheet.IsVisible = false;
            clock.Turn(TimeSpan.FromSeconds(0.04));
            frames.Step();
        }

        // The loop runs on to frame 20, so a second OnFinished would add a second entry here.
        Assert.Equal([endsInFrame], ends);
        Assert.Same(sheet.Sprites[^1], sheet.Source);
        Assert.False(frames.IsMoving);
    }

    /// <summary>
    /// The numbers fit a full width of 1290: 33 percent is 425.7, cut to 425, and 120 percent is
    /// 1548, so nothing caps the top, while -5 stops at 0.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(33, 425)]
    [InlineData(120, 1548)]
    [InlineData(-5, 0)]
    public void A_bar_is_filled_in_whole_units(int percent, double width)
    {
        var bar = new PercentProgressBar();
        bar.SetProgress(percent);
        Assert.Equal(width, bar.FindControl<Border>("FillBar")!.Width);
    }

    [AvaloniaFact]
    public void A_centred_sentence_ends_in_no_lonely_word_and_the_next_one_has_the_whole_width_again()
    {
        // The instance is dropped at once; only what its constructor sets up can matter to the
        // text block below.
        _ = new GameStage();
        var sentence = new TextBlock { Text = "The shop didn't open. Your coins and gems are safe. Try again later.", FontSize = 40, TextAlignment = TextAlignment.Center, TextWrapping = TextWrapping.Wrap };
        var window = new Window { Width = 1120, Height = 600, Content = sentence };
        window.Show();
        List<double> Lines()
        {
            Dispatcher.UIThread.RunJobs();
            return [.. sentence.TextLayout.TextLines.Select(line => line.Width)];
        }

        ExpectTwoEvenLines();
        var said = sentence.Text;
        sentence.Text = "The shop didn't open. Your coins are safe.";
        // This sentence needs the full width to stay on one line. A narrower limit left over from
        // balancing the first text would break it in two.
        Assert.Single(Lines());
        sentence.Text = said;
        ExpectTwoEvenLines();
        window.Close();

        void ExpectTwoEvenLines()
        {
            var lines = Lines();
            Assert.Equal(2, lines.Count);
            // The bounds are roughly each other's reciprocal, so neither line may be more than
            // about a third longer than the other.
            Assert.InRange(lines[1] / lines[0], 0.75, 1.33);
        }
    }
}
