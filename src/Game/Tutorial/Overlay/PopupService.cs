using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

/// <summary>Shows the tutorial's popups one after the other, a sentence at a time.</summary>
public sealed class PopupService(IViewService views, Frames frames) : ITickableService
{
    readonly Queue<(PopupAsset Popup, bool TurnsAtPress)> _queue = [];

    PopupView? _popupView;
    PopupAsset? _currentPopup;
    bool _turnsAtPress;
    int _currentSentenceIndex;
    double _timer;
    Action? _onCompletedAction;

    public async Task InitializeAsync()
    {
        _popupView = await views.ShowViewAsync<PopupView>(EViewKey.Popup);
        if (_popupView != null) _popupView.Pressed = ForceClosePopup;
    }

    /// <param name="turnsAtPress">Nothing else would end a sentence without a timer: it gets a button.</param>
    public void AddPopup(PopupAsset popup, bool turnsAtPress = false) => _queue.Enqueue((popup, turnsAtPress));

    public void SetPopupViewBackgroundVisible(bool isVisible) => _popupView?.DisplayBackground(isVisible);

    /// <summary>For the popup that ends next, whichever that is.</summary>
    public void SetOnCompletedPopupAction(Action? callback) => _onCompletedAction = callback;

    public void Tick()
    {
        if (_currentPopup == null)
        {
            if (!_queue.TryDequeue(out var next)) return;
            (_currentPopup, _turnsAtPress) = next;
            ShowSentence(0);
        }
        else if (_currentPopup.Sentences[_currentSentenceIndex].UseTimer && (_timer -= frames.Delta) <= 0) ForceClosePopup();
    }

    /// <summary>Ends the sentence that is shown, as its time would.</summary>
    public void ForceClosePopup()
    {
        if (_currentPopup == null) return;
        if (_currentSentenceIndex + 1 < _currentPopup.Sentences.Length)
        {
            ShowSentence(_currentSentenceIndex + 1);
            return;
        }
        Hide();
        _onCompletedAction?.Invoke();
        _onCompletedAction = null;
    }

    /// <summary>Ends all of its sentences, shown or waiting, and calls nobody back.</summary>
    public void Dismiss(PopupAsset popup)
    {
        var others = _queue.Where(waiting => waiting.Popup != popup).ToList();
        _queue.Clear();
        others.ForEach(_queue.Enqueue);
        if (_currentPopup == popup) Hide();
    }

    void Hide()
    {
        _popupView?.HidePopups();
        _currentPopup = null;
    }

    void ShowSentence(int index)
    {
        var sentence = _currentPopup!.Sentences[_currentSentenceIndex = index];
        _timer = sentence.Timer;
        _popupView?.ShowPopup(sentence, _currentPopup.Size, hasButton: _turnsAtPress && !sentence.UseTimer);
    }
}
