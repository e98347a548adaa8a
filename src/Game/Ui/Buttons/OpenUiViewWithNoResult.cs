using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Ui.Buttons;

/// <summary>
/// A button that opens a view, and is busy until that has closed. A view with an <see cref="View.EntryPoint"/> is
/// tracked.
/// </summary>
public class OpenUiViewWithNoResult(Func<View> createView) : Button
{
    protected override async Task RunAsync()
    {
        await using var open = Get<IUiStackingService>().Open(createView());
        await open.Instance.Ended;
    }
}
