using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>The picture of a model from the world, as large as fits.</summary>
public sealed class ModelView : UiNode
{
    public ModelView(string model = "") => Model = model;

    /// <summary>Its key among the models; empty for none.</summary>
    public string Model { get; set => SetLook(ref field, value); } = "";

    protected override Picture? Look(int width, int height) =>
        Model == "" ? null : new Photo(Get<Portraits>().Of(Model), width, height);
}
