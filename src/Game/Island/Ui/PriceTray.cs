using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui;

/// <summary>What something costs, and the button that pays for it, or says why it can't be had.</summary>
sealed class PriceTray : Panel
{
    public PriceTray(IReadOnlyList<ItemAmount> costs, Obstacle? obstacle, string label, Func<Task> pay)
    {
        Pay = new()
        {
            Label = new Localizer { Shows = obstacle?.Label ?? LocalizerParams.CreateText(label) },
            Colors = Palette.Green, MinWidth = 330, AlignY = Align.Center,
            IsAvailable = obstacle is null, ActionAsync = pay,
        };
        Pay.Refused = () => Get<IFloatingTextService>().ShowText(Pay, obstacle!.Reason);
        var row = new Row { Height = 123, Spacing = 18 };
        foreach (var cost in costs) row.Add(new ItemNeed(cost));
        row.Add(new UiNode { Grow = 1 });
        row.Add(Pay);
        (Style, Padding, Children) = (Plates.Tray, new(24, 12), [row]);
    }

    public Button Pay { get; }
}
