/*
 * A button that ends the dialog around it and then hands its guidance, which may be null, to the
 * guidance service.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tutorial.Guidances;

/// <summary>"Show me": closes its dialog and plays a guidance.</summary>
public sealed class GuidanceButton : Button
{
    public GuidanceButton(Guidance? guidance, Action<GuidanceController>? setUp = null)
    {
        Colors = Palette.Blue;
        Label = new Localizer("guidance.showMe");
        ActionAsync = () =>
        {
            // Fetched before the dialog is completed, while the button is surely still in place to
            // look it up.
            var service = Get<IGuidanceService>();
            FindAbove<View>()?.CompleteWithDefault();
            return service.ShowGuidanceAsync(guidance, setUp);
        };
    }
}
