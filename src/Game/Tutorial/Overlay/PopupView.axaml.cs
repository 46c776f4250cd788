using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

/// <summary>Shows the sentences of the tutorial's popups. It is there for the whole run, and mostly empty.</summary>
public partial class PopupView : VelmoraBaseView
{
    int _backgroundDisplay;

    public PopupView()
    {
        InitializeComponent();
        Focusable = false;
        SmallDialog.Closed += () => Pressed?.Invoke();
        LargeDialog.Closed += () => Pressed?.Invoke();
    }

    /// <summary>The player has pressed a sentence's button.</summary>
    public Action? Pressed { get; set; }

    /// <summary>In a box that is open already, only the words change.</summary>
    public void ShowPopup(PopupSentence sentence, EPopupSize size, bool hasButton)
    {
        var dialog = size == EPopupSize.Big ? LargeDialog : SmallDialog;
        dialog.HasCloseButton = hasButton;
        dialog.Say(Terms.Get(sentence.TexteLoc), sentence.HasTitle ? Terms.Get(sentence.TitleLoc) : null);
    }

    public void HidePopups()
    {
        SmallDialog.Leave();
        LargeDialog.Leave();
    }

    /// <summary>It stays until all who asked for it have let go.</summary>
    public void DisplayBackground(bool isVisible)
    {
        _backgroundDisplay = Math.Max(0, _backgroundDisplay + (isVisible ? 1 : -1));
        Dimmer.IsVisible = _backgroundDisplay > 0;
    }
}
