/*
 * Shows a scrolling list of entries above a button and answers the id of the confirmed one. The
 * choice lives in currentSelectedId on the dialog, not in the cells: a cell writes it when its tab
 * is switched on and reads it when it is filled. The button completes the view with that id, and
 * ShowSelectionAsync opens the dialog and awaits the answer. Ids should be distinct, since two
 * entries with the same id would both be marked.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <param name="Id">What the dialog answers for this entry.</param>
/// <param name="IconReference">Empty for none.</param>
/// <param name="IsSelected">The first entry with this mark is chosen when the dialog opens.</param>
public sealed record SelectionData(
    string Id, string IconReference, LocalizerParams LocalizedDisplayText, bool IsSelected = false)
{
    /// <summary>A picture among the assets that is no icon, such as a flag; empty for none.</summary>
    public string Image { get; init; } = "";
}

/// <summary>Lets the player choose one of many.</summary>
public sealed class SelectionDialog : View<string>
{
    /// <summary>
    /// The group belongs to the dialog, so that the tabs of different cells exclude one another.
    /// </summary>
    readonly ToggleGroup group = new();
    readonly RecyclingList<SelectionData> list;
    /// <summary>
    /// Without a marked entry this starts as the empty string, and confirming then gives callers
    /// the same answer as leaving.
    /// </summary>
    string currentSelectedId;

    /// <param name="extraDescriptionKey">A line above the list that says more about the choice.</param>
    public SelectionDialog(
        IReadOnlyList<SelectionData> entries, LocalizerParams title, string? extraDescriptionKey = null)
    {
        currentSelectedId = entries.FirstOrDefault(entry => entry.IsSelected)?.Id ?? "";
        // The factory hands the dialog to its cells, which need its group and its chosen id.
        var cell = new CellTemplate<SelectionData>(() => new SelectionCellView(this));
        list = new() { Template = _ => cell, Items = entries, Padding = new(30, 21), Spacing = 12 };
        Children =
        [
            new DialogFrame
            {
                Width = 780, MaxHeight = 900, Title = new Localizer { Shows = title },
                Children =
                [
                    new Localizer
                    {
                        Shows = extraDescriptionKey is null ? null : LocalizerParams.CreateText(extraDescriptionKey),
                        Style = TextStyles.Soft, Margin = new(21, 0), Active = extraDescriptionKey is not null,
                    },
                    new Panel
                    {
                        Style = Plates.Tray, Grow = 1,
                        Children = [list, new ScrollBar(list) { AlignX = Align.End, Margin = new(0, 21, 6, 21) }],
                    },
                    new Button
                    {
                        Label = new Localizer("dialogs.choose"), Colors = Palette.Orange, MinWidth = 270,
                        Components = [Shortcut.MainButton()],
                        AlignX = Align.Center, Action = () => Complete(currentSelectedId),
                    },
                ],
            },
        ];
    }

    /// <summary>Answers the id of the confirmed entry; the empty string if the player left without a choice.</summary>
    public static async Task<string> ShowSelectionAsync(
        IUiStackingService views, IReadOnlyList<SelectionData> entries, LocalizerParams title,
        string? extraDescriptionKey = null) =>
        await views.AskAsync(new SelectionDialog(entries, title, extraDescriptionKey)) ?? "";

    protected override void OnStarted()
    {
        // With the ids a, b, c and c chosen, this is 2. If no entry has the chosen id it is −1,
        // and the list stays where it is.
        var chosen = list.Items.ToList().FindIndex(entry => entry.Id == currentSelectedId);
        if (chosen >= 0) InBackground(() => list.JumpToAsync(chosen, at: .5f));
    }

    sealed class SelectionCellView : ListCell<SelectionData>
    {
        readonly SelectionDialog dialog;
        readonly Tab tab;
        readonly PhotoView image = new() { Width = 60, Height = 42, AlignX = Align.Start, AlignY = Align.Center };

        public SelectionCellView(SelectionDialog dialog)
        {
            this.dialog = dialog;
            Height = 81;
            Children = [tab = new("", "") { Group = dialog.group, Changed = Choose }];
            tab.Add(image);
        }

        /// <summary>
        /// Sets the icon, image, label and mark together, also when a value is empty, so that a
        /// cell that is filled again keeps nothing of its earlier entry.
        /// </summary>
        protected override void Fill(SelectionData item)
        {
            tab.Icon = item.IconReference;
            image.Key = item.Image;
            // With an image the margin is 66: the image's width of 60 and a gap of 6.
            tab.Label = new Localizer
            {
                Shows = item.LocalizedDisplayText, Margin = new(item.Image == "" ? 0 : 66, 0),
            };
            // Filling mirrors a choice that is already made, so it has no need to report one.
            tab.SetSilently(item.Id == dialog.currentSelectedId);
        }

        void Choose(bool isOn)
        {
            // Switching off is ignored. The tab that is switched on writes the new id, so the
            // order of the two calls doesn't matter.
            if (isOn) dialog.currentSelectedId = Item.Id;
        }
    }
}
