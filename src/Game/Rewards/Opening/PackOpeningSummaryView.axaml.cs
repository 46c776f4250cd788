/*
 * Lays out the cards of an opened pack, the last and best apart from the others, and deals them in
 * with an animation. OnInitializeAsync builds the cards, OnOpenAsync starts DealCards without
 * waiting for it, and OnCloseAsync releases them. _canClose joins the dealing to the close button:
 * a press counts only once the deal is over, and then calls the callback in Info.
 */
using Avalonia.Animation.Easings;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Rewards;

/// <summary>All cards of a pack side by side; the best has the light of the room.</summary>
public partial class PackOpeningSummaryView : VelmoraBaseView<PackOpeningSummaryView.Info>
{
    const double ColumnWidth = 345;

    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    Info _info = null!;

    /// <summary>Until all cards lie there, a press still belongs to the opening.</summary>
    bool _canClose;

    public PackOpeningSummaryView() => InitializeComponent();

    /// <param name="RewardData">Its cards stand in rising order.</param>
    public sealed record Info(RewardData RewardData, Action? OnCloseCallback);

    protected override void OnInjected() => Close.Click += (_, _) => OnClose();

    protected override Task OnInitializeAsync(Info info, CancellationToken token)
    {
        _info = info;
        // A view that is initialized again must not keep the cards of the pack before.
        ReleaseCards();
        var cards = info.RewardData.CardPackCards;
        Count.Text = $"{Terms.Get(RewardUtils.PacksEditionConfig.GetPackTitleLocTerm(info.RewardData.CardPackKey))} · {Terms.Get("Rewards/PackSummary", ("PARAM_VALUE", cards.Count))}";
        // The last card is the best because they stand in rising order. An empty pack gets its
        // count line and nothing else.
        if (cards is not [.., var best]) return Task.CompletedTask;
        var style = RevealStyle.Of(best);
        Title.SetTerm(style == RevealStyle.Common ? "Rewards/Claimed" : style.NameTerm);
        Title.Foreground = style == RevealStyle.Common ? CardLook.Find<IBrush>("Chalk") : style.Brush;
        Light.Show(style.Color, 0.5 + 0.4 * style.Rays, style.Rays);
        Best.CreateNewCard(best, GameConstants.Cards.LITE_CARD, showCollectionIcon: true);
        // Six cards leave five others, so three columns and a width of 1035, which wraps them as
        // three and two.
        Others.MaxWidth = ColumnsFor(cards.Count - 1) * ColumnWidth;
        // Reversed, so the best of the others comes first.
        foreach (var card in cards.SkipLast(1).Reverse())
        {
            var holder = _instantiator.Instantiate<CardHolderComponent>();
            Others.Children.Add(holder);
            holder.CreateNewCard(card, GameConstants.Cards.LITE_CARD, showCollectionIcon: true);
        }
        return Task.CompletedTask;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _sounds.Post("AUE_POE_CARDREVEAL_SHOWCARDS_START");
        Detached.Run(DealCards);
        return base.OnOpenAsync(token);
    }

    protected override async Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        await base.OnCloseAsync(isInstant, token);
        ReleaseCards();
    }

    /// <summary>Rows of nearly the same length: no card lies alone.</summary>
    static int ColumnsFor(int cards) => cards <= 4 ? cards : (cards + 1) / 2;

    async Task DealCards()
    {
        _canClose = false;
        await Animator.PlayAsync("deal", Durations.Reveal + Durations.Move, share =>
        {
            Light.Turn = 12 * new CubicEaseOut().Ease(share);
            foreach (var (place, card) in Others.Children.Index())
            {
                // Each card runs through its own, later part of the common share, rising 200 units
                // as it fades in.
                var own = new CubicEaseOut().Ease(share.Staggered(place, Others.Children.Count));
                card.Opacity = own;
                card.RenderTransform = new TranslateTransform(0, 200 * (1 - own));
            }
        }, _frames);
        _canClose = true;
        // An empty pack has no best card to shine.
        Best.Card?.StartCardShineAnim();
    }

    void ReleaseCards()
    {
        Best.ReleaseCard();
        // Loops over a copy, since destroying a holder can change Children meanwhile.
        foreach (var holder in Others.Children.ToList()) holder.Destroy();
    }

    void OnClose()
    {
        if (_canClose) _info.OnCloseCallback?.Invoke();
    }
}
