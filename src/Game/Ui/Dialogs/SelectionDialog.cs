using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

public sealed record Choice<T>(T Value, LocalizerParams Text, string Icon = "");

/// <summary>Lets the player choose one of many. Answers nothing if they leave without choosing.</summary>
public sealed class SelectionDialog<T> : View<Choice<T>>
{
    readonly ToggleGroup group = new();
    readonly RecyclingList<Choice<T>> list;
    readonly Button confirm;
    Choice<T>? chosen;

    public SelectionDialog(LocalizerParams title, IReadOnlyList<Choice<T>> choices, Choice<T>? chosen = null)
    {
        this.chosen = chosen;
        var cell = new CellTemplate<Choice<T>>(() => new Cell(this));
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
                    new Panel { Style = Plates.Tray, Grow = 1, Children = [list] },
                    confirm,
                ],
            },
        ];
    }

    protected override void OnStarted()
    {
        if (chosen is not null) InBackground(() => list.JumpToAsync(list.Items.ToList().IndexOf(chosen), at: .5f));
    }

    void Choose(Choice<T> choice) => (chosen, confirm.IsAvailable) = (choice, true);

    sealed class Cell : ListCell<Choice<T>>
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

        protected override void Fill(Choice<T> item)
        {
            (tab.Icon, tab.Label) = (item.Icon, new Localizer { Shows = item.Text });
            tab.SetSilently(item == dialog.chosen);
        }
    }
}
