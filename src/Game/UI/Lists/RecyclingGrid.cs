using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Threading;
using Velmora.Game.App;

namespace Velmora.Game.UI;

/// <summary>
/// Equal cells in rows, to stand inside a <see cref="ScrollArea"/>. Only the cells in sight exist: one that leaves is filled anew for an item that enters.
/// Arrows, page keys, Home and End walk from cell to cell, wherever in the view the focus was. Cells that take no focus are scrolled by their area.
/// </summary>
public sealed class RecyclingGrid : Panel
{
    public static readonly StyledProperty<int> ColumnsProperty = AvaloniaProperty.Register<RecyclingGrid, int>(nameof(Columns), 1);
    public static readonly StyledProperty<double> CellRatioProperty = AvaloniaProperty.Register<RecyclingGrid, double>(nameof(CellRatio), 1);
    public static readonly StyledProperty<double> ColumnSpacingProperty = AvaloniaProperty.Register<RecyclingGrid, double>(nameof(ColumnSpacing));
    public static readonly StyledProperty<double> RowSpacingProperty = AvaloniaProperty.Register<RecyclingGrid, double>(nameof(RowSpacing));

    readonly Dictionary<int, Control> _cells = [];
    readonly Stack<Control> _free = [];
    Func<Control>? _create;
    Action<Control, int> _fill = (_, _) => { };
    int _count;
    int _current = -1;
    Size _cell;
    Rect _sight;

    static RecyclingGrid() => AffectsMeasure<RecyclingGrid>(ColumnsProperty, CellRatioProperty, ColumnSpacingProperty, RowSpacingProperty);

    public RecyclingGrid()
    {
        Focusable = true;
        EffectiveViewportChanged += (_, change) =>
        {
            _sight = change.EffectiveViewport;
            FillSight();
        };
    }

    public int Columns { get => GetValue(ColumnsProperty); set => SetValue(ColumnsProperty, value); }

    /// <summary>A cell's height for each unit of its width.</summary>
    public double CellRatio { get => GetValue(CellRatioProperty); set => SetValue(CellRatioProperty, value); }

    public double ColumnSpacing { get => GetValue(ColumnSpacingProperty); set => SetValue(ColumnSpacingProperty, value); }

    public double RowSpacing { get => GetValue(RowSpacingProperty); set => SetValue(RowSpacingProperty, value); }

    double RowHeight => _cell.Height + RowSpacing;

    int RowsInSight => (int)Math.Ceiling(_sight.Height / RowHeight);

    /// <summary>Shows these items in the place of those before. A cell is filled again and again, each time for another item.</summary>
    public void Show<TItem, TCell>(IReadOnlyList<TItem> items, Func<TCell> create, Action<TCell, TItem> fill) where TCell : Control
    {
        _create = create;
        _fill = (cell, index) => fill((TCell)cell, items[index]);
        _count = items.Count;
        foreach (var (index, cell) in _cells.ToList())
            if (index < _count) _fill(cell, index);
            else Free(index);
        FillSight();
        InvalidateMeasure();
    }

    /// <summary>The first items have left the list, and its area has been shifted by as much: the others keep their cells.</summary>
    public void DropFirst(int count)
    {
        foreach (var index in _cells.Keys.Where(index => index < count).ToList()) Free(index);
        var kept = _cells.ToList();
        _cells.Clear();
        foreach (var (index, cell) in kept) _cells[index - count] = cell;
        (_count, _current, _sight) = (_count - count, _current - count, _sight.WithY(Math.Max(0, _sight.Y - PlaceOf(count).Top)));
    }

    /// <summary>Destroys all cells. The grid is empty until the next <see cref="Show"/>.</summary>
    public void Clear()
    {
        _create = null;
        _count = 0;
        _current = -1;
        _cells.Clear();
        _free.Clear();
        foreach (var cell in Children.ToList()) cell.Destroy();
    }

    protected override Size MeasureOverride(Size available)
    {
        var width = (available.Width - (Columns - 1) * ColumnSpacing) / Columns;
        if (_cell.Width != width)
        {
            _cell = new Size(width, width * CellRatio);
            FillSight();
        }
        foreach (var cell in Children) cell.Measure(_cell);
        var rows = (_count + Columns - 1) / Columns;
        return new Size(available.Width, Math.Max(0, rows * RowHeight - RowSpacing));
    }

    protected override Size ArrangeOverride(Size size)
    {
        foreach (var (index, cell) in _cells)
        {
            cell.TabIndex = index;
            cell.Arrange(PlaceOf(index));
        }
        return size;
    }

    protected override void OnGotFocus(FocusChangedEventArgs e)
    {
        base.OnGotFocus(e);
        foreach (var (index, cell) in _cells)
            if (cell.IsKeyboardFocusWithin)
                _current = index;
        if (e.NavigationMethod == NavigationMethod.Tab && _cells.ContainsKey(_current)) Reveal(_current);
    }

    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        WalkByKey(e);
    }

    public void WalkByKey(KeyEventArgs e)
    {
        if (e.Handled || !_cells.Values.Any(cell => cell.Focusable) || StepOf(e.KeyIn(this)) is not { } step) return;
        e.Handled = true;
        var next = _cells.ContainsKey(_current) ? _current + step : (int)Math.Ceiling(_sight.Top / RowHeight) * Columns;
        Walk(Math.Clamp(next, 0, _count - 1));
    }

    int? StepOf(Key key) => key switch
    {
        Key.Left => -1,
        Key.Right => 1,
        Key.Up => -Columns,
        Key.Down => Columns,
        Key.PageUp => -Columns * RowsInSight,
        Key.PageDown => Columns * RowsInSight,
        Key.Home => -_count,
        Key.End => _count,
        _ => null,
    };

    void Reveal(int index) => this.BringIntoView(PlaceOf(index).Inflate(RowSpacing));

    void Walk(int index)
    {
        Reveal(index);
        UpdateLayout();
        _cells.GetValueOrDefault(index)?.Focus(NavigationMethod.Directional);
    }

    /// <summary>
    /// One row more than fits stands ready at either end. No frame has much to do: a moving list gets its next row cell by cell,
    /// a new one its cells row by row.
    /// </summary>
    void FillSight()
    {
        if (_create == null || _sight.Height <= 0) return;
        var row = (int)(_sight.Top / RowHeight);
        var readyRow = Math.Max(0, row - 1);
        var (ready, readyEnd) = (StartOf(readyRow), StartOf(readyRow + RowsInSight + 3));
        foreach (var index in _cells.Keys.Where(index => index < ready || index >= readyEnd).ToList()) Free(index);
        var inSight = MissingIn(StartOf(row), StartOf(row + RowsInSight + 1));
        if (inSight.Count > 0) Take(inSight.Take(_free.Count + Columns));
        else Take(MissingIn(ready, readyEnd).Take(1));
        if (MissingIn(ready, readyEnd).Count > _free.Count) Dispatcher.UIThread.Post(FillSight, DispatcherPriority.Background);
        foreach (var cell in _free) cell.IsVisible = false;
        InvalidateArrange();
    }

    int StartOf(int row) => Math.Clamp(row * Columns, 0, _count);

    List<int> MissingIn(int first, int end) => [.. Enumerable.Range(first, end - first).Where(index => !_cells.ContainsKey(index))];

    void Take(IEnumerable<int> indexes)
    {
        foreach (var index in indexes)
        {
            if (!_free.TryPop(out var cell)) Children.Add(cell = _create!());
            _cells[index] = cell;
            _fill(cell, index);
            cell.IsVisible = true;
        }
    }

    void Free(int index)
    {
        _cells.Remove(index, out var cell);
        // the keys go on from here
        if (cell!.IsKeyboardFocusWithin) Focus();
        _free.Push(cell);
    }

    /// <summary>Where an item stands, whether or not it has a cell.</summary>
    public Rect PlaceOf(int index) =>
        new(new Point(index % Columns * (_cell.Width + ColumnSpacing), index / Columns * RowHeight), _cell);
}
