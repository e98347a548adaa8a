using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Containers;

/// <summary>
/// Shows a chest, and all that it can give with its chance. Answers whether the player wants to open it.
/// </summary>
sealed class RandomResourceContainerInfoDialog(Id<RandomResourceContainerType> id) : View<bool>
{
    const float Gap = 15;

    /// <summary>Null for a chest that the player doesn't hold yet.</summary>
    public Button? Open { get; private set; }

    public bool CanBeOpened
    {
        init => Open = value ? new()
        {
            Label = new Localizer("container.open"), Colors = Palette.Orange, MinWidth = 270, AlignX = Align.Center,
            Components = [Shortcut.MainButton()], Action = () => Complete(true),
        } : null;
    }

    protected override void OnCreated()
    {
        if (Get<IBalancingDataService>().Current.RandomResourceContainers.Find(id) is not { } container)
        {
            Log.Error<RandomResourceContainerInfoDialog>(
                $"Found no RandomResourceContainerBalancingAsset with id {id.Value}");
            Add(new DialogFrame { MinWidth = 600 });
            return;
        }
        var chances = RandomResourceContainerInfoDataFactory.CreateItemViewData(container, Get<IPlayerFacts>());
        var rows = chances.Count > 10 ? 3 : 2; // All in sight: the likeliest come last.
        var lanes = Math.Clamp((chances.Count + rows - 1) / rows, 2, 6);
        var height = 27 + rows * (RandomResourceItemView.CellHeight + Gap);
        var list = new RecyclingList<RandomResourceItemViewData, RandomResourceItemView>
        {
            Lanes = lanes, Spacing = Gap, Padding = 21, Items = chances,
        };
        var picture = new CardStage(new ModelView(container.View)) { Width = 360, Height = height };
        var tray = new Panel { Style = Plates.Tray, Width = 27 + 177 * lanes, Children = [list] };
        var frame = Add(new DialogFrame
        {
            Icon = "dice", Title = new Localizer(container.NameKey(), 1),
            Children =
            [
                new Row { Spacing = 21, Height = height, AlignX = Align.Center, Children = [picture, tray] },
                new Localizer(container.DrawCount > 1 ? "container.chances" : "container.chance", container.DrawCount),
            ],
        });
        if (Open is not null) frame.Add(Open);
    }
}

sealed class RandomResourceItemView : ListCell<RandomResourceItemViewData>
{
    public const float CellHeight = 186;

    readonly ItemIcon item = new(size: 96) { Align = Align.Center };
    readonly Localizer amount = new(), probability = new() { MaxLines = 1 };

    public RandomResourceItemView()
    {
        Height = CellHeight;
        var picture = new UiNode { Height = 115, Children = [item, new Badge(amount) { MinWidth = 48 }] };
        Children = [new Card { Padding = 12, Spacing = 6, Children = [picture, probability] }];
    }

    protected override void Fill(RandomResourceItemViewData data)
    {
        item.Item = data.Reward.Item;
        amount.Shows = data.Reward.Amount;
        probability.Shows = data.ProbabilityText;
    }
}
