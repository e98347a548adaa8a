/*
 * Offers the gallery's scenes as a list of buttons in three lanes, and frames a widget that is no
 * view of its own. Pressing a button asks the gallery to show the scene of that name.
 */
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Scenes;

/// <summary>All scenes of the gallery, to choose from.</summary>
sealed class GalleryIndex : View<bool>
{
    /// <summary>
    /// Shared and static, so a cell knows no gallery. That is why the items carry it beside the
    /// name.
    /// </summary>
    static readonly CellTemplate<(Gallery, string)> Cell = new(() => new SceneCell());

    public GalleryIndex(Gallery gallery) => Children =
    [
        new DialogFrame
        {
            Width = 1500, Height = 900, Icon = "palette", Title = "Gallery",
            Children =
            [
                new RecyclingList<(Gallery, string)>
                {
                    Grow = 1, Lanes = 3, Spacing = 18, Padding = 12, Template = _ => Cell,
                    Items = [.. gallery.Names.Select(name => (gallery, name))],
                },
            ],
        },
    ];

    sealed class SceneCell : ListCell<(Gallery Gallery, string Name)>
    {
        readonly Button button = new();

        public SceneCell()
        {
            Height = 84;
            Children = [button];
        }

        protected override void Fill((Gallery Gallery, string Name) scene)
        {
            button.Label.Text = scene.Name;
            // The first await opens the scene, the second lasts until it has ended, so the
            // button's action runs as long as the scene is open.
            button.ActionAsync = async () => await (await scene.Gallery.ShowAsync(scene.Name)).Ended;
        }
    }
}

/// <summary>A widget alone in a dialog.</summary>
sealed class WidgetView : View<bool>
{
    public WidgetView(string name, UiNode widget) =>
        Children = [new DialogFrame { MinWidth = 700, Title = name, Children = [widget] }];
}
