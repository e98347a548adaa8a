using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

public sealed record SelectionData<T>(T Value, LocalizerParams Text, string Icon = "");

/// <summary>Lets the player choose one of many. Answers nothing if they leave without choosing.</summary>
public sealed class SelectionDialog<T> : View<SelectionData<T>>
{
    readonly ToggleGroup group = new();
    readonly RecyclingList<SelectionData<T>> list;
    readonly Button confirm;
    readonly Localizer extraDescription = new() { Style = TextStyles.Soft, Margin = new(21, 0) };
    SelectionData<T>? chosen;

    public SelectionDialog(
        LocalizerParams title, IReadOnlyList<SelectionData<T>> choices, SelectionData<T>? chosen = null)
    {
        this.chosen = chosen;
        var cell = new CellTemplate<SelectionData<T>>(() => new Cell(this));
        list = new() { Template = _ => cell, Items = choices, Padding = 21, Spacing = 12 };
        confirm = new()
        {
            Label = new Localizer("dialogs.choose"), Colors = Palette.Orange, MinWidth = 270, AlignX = Align.Center,
            IsAvailable = chosen is not null, Action = () => Complete(this.chosen),
        };
        Children =
        [
            new DialogFrame
            {
                Width = 780, MaxHeight = 900, Title = new Localizer { Shows = title },
                Children =
                [
                    extraDescription,
                    new Panel { Style = Plates.Tray, Grow = 1, Children = [list] },
                    confirm,
                ],
            },
        ];
    }

    /// <summary>The key of a line above the list that says more about the choice.</summary>
    public string ExtraDescriptionKey { init => extraDescription.Shows = LocalizerParams.CreateText(value); }

    protected override void OnStarted()
    {
        if (chosen is not null) InBackground(() => list.JumpToAsync(list.Items.ToList().IndexOf(chosen), at: .5f));
    }

    void Choose(SelectionData<T> choice) => (chosen, confirm.IsAvailable) = (choice, true);

    sealed class Cell : ListCell<SelectionData<T>>
    {
        readonly SelectionDialog<T> dialog;
        readonly Tab tab;

        public Cell(SelectionDialog<T> dialog)
        {
            (this.dialog, Height) = (dialog, 81);
            Children = [tab = new("", "") { Group = dialog.group, Changed = Choose }];
        }

        void Choose(bool isOn)
        {
            if (isOn) dialog.Choose(Item);
        }

        protected override void Fill(SelectionData<T> item)
        {
            (tab.Icon, tab.Label) = (item.Icon, new Localizer { Shows = item.Text });
            tab.SetSilently(item == dialog.chosen);
        }
    }
}
