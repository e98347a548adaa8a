using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Behaviours;

/// <summary>A button that switches an object on, and off again.</summary>
public sealed class EnableDisableObjectOnClick : Button
{
    public EnableDisableObjectOnClick(SceneObject target) => Action = () => target.Active = !target.Active;
}
