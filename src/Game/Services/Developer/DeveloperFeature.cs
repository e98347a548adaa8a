/*
 * Registers the developer scenes and, in a developer's game, the means to use the console. AddTo
 * works in two stages: what stands before the IsForDevelopers check is registered in any game,
 * while preparing the commands, choosing the device id and adding the console button come after
 * it.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Services.Developer;

/// <summary>The developer console. Only a game started with --developer has a way to open it.</summary>
sealed class DeveloperFeature : IFeature
{
    /// <summary>
    /// Registered as a view in AddTo and looked up by FittedModels, so both have to use the same
    /// key.
    /// </summary>
    const string SampleModel = "developer/boat";

    public void AddTo(GameSetup game)
    {
        var options = game.Options;
        game.Scene("developer/console", () => new DeveloperConsole(options.Secrets));
        game.View(SampleModel, () => new ModelObject { Key = "boat/sail" });
        game.Scene("developer/fitted-models", FittedModels);
        game.Scene("developer/materials", () => new MaterialTestScene());
        if (!options.IsForDevelopers) return;

        Guard.InBackground(CheatCommands.PrepareAsync);
        // Where the toggle isn't offered, the saved setting isn't even read, so a true left by a
        // debug build has no effect here.
        game.Get<IDeviceInfoService>().ShouldUseRealDeviceId =
            UseRealDeviceIdToggle.IsOffered && options.Settings.Get(SaveKeys.LastUseDeviceIdSetting);
        game.Hud(HudPlace.TopRight, 60, () => new DebugConsoleButton(() => new DeveloperConsole(options.Secrets)));
    }

    static UiNode FittedModels() => new Grid
    {
        Columns = 3, Spacing = new(15),
        Children =
        [
            .. Enum.GetValues<Alignment>().Select(alignment => new Panel
            {
                Style = Plates.Stage, Width = 360, Height = 210,
                Children = [new FitModelToUiRect(SampleModel) { Alignment = alignment, RelativePadding = new(.25f) }],
            }),
        ],
    };
}
