using Avalonia;
using Avalonia.Controls;
using Avalonia.Controls.Primitives;
using Avalonia.Input;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Squad;

/// <summary>
/// A drawer that slides up over the pitch: open it leaves the pitch to be seen, expanded it takes its place. It fills the room that it may use,
/// and its layout includes <c>Drawer.axaml</c>. The screen decides what its two buttons do.
/// </summary>
public class SquadViewExpendablePanel : UserControl, IInjected
{
    public static readonly StyledProperty<string?> TitleProperty = AvaloniaProperty.Register<SquadViewExpendablePanel, string?>(nameof(Title));
    public static readonly StyledProperty<string?> HandleTextProperty = AvaloniaProperty.Register<SquadViewExpendablePanel, string?>(nameof(HandleText));
    public static readonly StyledProperty<double> OpenHeightProperty = AvaloniaProperty.Register<SquadViewExpendablePanel, double>(nameof(OpenHeight), 700);

    [Inject] readonly Frames _frames = null!;

    Button? _handle;

    public SquadViewExpendablePanel()
    {
        Classes.Add("drawer");
        IsVisible = false;
    }

    /// <summary>The player wants it closed.</summary>
    public event Action? CloseDrawer;

    /// <summary>The player wants it expanded, or only open again.</summary>
    public event Action? DrawerButtonClicked;

    /// <summary>The pitch is back after the drawer had taken its place.</summary>
    public event Action? PitchShown;

    public string? Title { get => GetValue(TitleProperty); set => SetValue(TitleProperty, value); }

    public string? HandleText { get => GetValue(HandleTextProperty); set => SetValue(HandleTextProperty, value); }

    public double OpenHeight { get => GetValue(OpenHeightProperty); set => SetValue(OpenHeightProperty, value); }

    public Control? Pitch { get; set; }

    public bool IsOpened { get; private set; }

    public bool IsExpanded { get; private set; }

    /// <summary>The cards that the drawer shows.</summary>
    public virtual IReadOnlyList<ICardComponent> Cards => [];

    protected Animator Animator { get; private set; } = null!;

    public void OnInjected() => Animator = new(this, _frames);

    public virtual void Open()
    {
        IsOpened = IsVisible = true;
        UpdateLayout();
        Animator.Set("Open", true);
        Expand(false);
        _handle?.Focus();
    }

    public virtual void Close()
    {
        Release();
        IsOpened = false;
        Animator.Set("Open", false);
        Expand(false);
        Detached.Run(async () =>
        {
            await Animator.PlayAsync("closing", Durations.Move);
            IsVisible = IsOpened;
        });
    }

    public void Grab()
    {
        Animator.Set("IsGrabbed", true);
        Expand(false);
    }

    public virtual void Release() => Animator.Set("IsGrabbed", false);

    public void SetOpenState()
    {
        Animator.Set("IsGrabbed", false);
        Expand(false);
    }

    public void SetExpendedState()
    {
        Animator.Set("IsGrabbed", false);
        Expand(true);
    }

    protected override void OnApplyTemplate(TemplateAppliedEventArgs e)
    {
        base.OnApplyTemplate(e);
        _handle = e.NameScope.Find<Button>("DrawerHandle");
        _handle?.Click += (_, _) => DrawerButtonClicked?.Invoke();
        e.NameScope.Find<Button>("DrawerClose")?.Click += (_, _) => CloseDrawer?.Invoke();
        // a list makes its cards when a layout finds it in sight, and sliding alone brings no layout
        e.NameScope.Find<Border>("Sheet")?.PropertyChanged += (_, change) =>
        {
            if (IsOpened && change.Property == RenderTransformProperty) InvalidateArrange();
        };
    }

    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        if (e.Handled || e.Key != Key.Escape || !IsOpened) return;
        e.Handled = true;
        CloseDrawer?.Invoke();
    }

    void Expand(bool isExpanded)
    {
        var wasExpanded = IsExpanded;
        IsExpanded = isExpanded;
        Animator.Set("ExpandConfirmed", isExpanded);
        HandleText = Terms.Get(isExpanded ? "SquadsMenu/Traits_Drawer_Expanded" : "SquadsMenu/Traits_Drawer_Open");
        if (Pitch == null || isExpanded == wasExpanded) return;
        Pitch.IsVisible = !isExpanded;
        if (!isExpanded) PitchShown?.Invoke();
    }
}
