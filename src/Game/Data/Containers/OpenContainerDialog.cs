using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Containers;

/// <summary>Shows a chest that waits in the storage. Answers whether the player wants to open it.</summary>
sealed class OpenContainerDialog(RandomResourceContainerType container) : View<bool>
{
    readonly TopRewardDisplay topRewards = new();

    public Button Open { get; } = new()
    {
        Label = new Localizer("container.open"), Colors = Palette.Orange, MinWidth = 270,
        Components = [Shortcut.MainButton()],
    };

    protected override void OnCreated()
    {
        var info = new RandomResourceContainerInfoButton { MinWidth = 270 };
        info.SetRandomResourceContainerBalancingId(container.Id);
        Open.Action = () => Complete(true);
        Add(new DialogFrame
        {
            Icon = "gift", Title = new Localizer(container.NameKey()), MinWidth = 750,
            Children =
            [
                new CardStage(new ModelView(container.View)) { Height = 300 },
                new Localizer("container.topRewards"),
                new Panel { Style = Plates.Tray, Padding = 15, Children = [topRewards] },
                new Row { Gather = Align.Center, Spacing = 24, Children = [info, Open] },
            ],
        });
    }

    protected override void OnEnabled() => topRewards.ShowTopRewardsForRandomResourceContainer(container);
}
