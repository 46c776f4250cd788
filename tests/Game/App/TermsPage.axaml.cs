/*
 * Loads the panel whose named controls TermsTests reads and changes.
 */
using Avalonia.Controls;

namespace Velmora.Tests;

public partial class TermsPage : StackPanel
{
    public TermsPage() => InitializeComponent();
}
