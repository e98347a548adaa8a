using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

sealed class DialogsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(game.Service(new BackNavigation()).Handlers);
        game.InputMap(UiInput.Map);
        game.Listen<UiStackCategoryIsUseEvent>(layer => Play(layer.Category, "open"));
        game.Listen<UiStackCategoryNotIsUseAnymoreEvent>(layer => Play(layer.Category, "close"));
        AddScenes(game);

        void Play(UiStackingCategory layer, string sound)
        {
            if (layer == UiStackingCategory.Dialog) game.Get<IAudioService>().Play(sound);
        }
    }

    static void AddScenes(GameSetup game)
    {
        var design = game.Options.Design;
        game.Scene("dialogs/message", () => new SingleButtonDialog("navigation.exit") { Picture = "sailboat" });
        game.Scene("dialogs/confirm", () => new ConfirmDialog("navigation.exit") { Picture = "sailboat" });
        game.Scene("dialogs/exit", () => new ExitDialog());
        game.Scene("dialogs/hold", () => new HoldToConfirmDialog("navigation.exit"));
        game.Scene("dialogs/generic", () => new GenericConfirmationDialog(
            new(LocalizerParams.CreateText("skip.title"), LocalizerParams.CreateText("skip.text"))
            {
                ConfirmButtonParams = LocalizerParams.CreateText("dialogs.ok"), ShowClose = false,
            }));
        game.Scene("dialogs/open button", () =>
            new OpenUiViewWithNoResult(() => new ConfirmDialog("navigation.exit")) { Icon = "sailboat" });
        game.Scene("links/localized", () => new OpenLocalizedUrl("gallery.sampleUrl")
        {
            Icon = "globe", Label = new Localizer("community.page"), AlignX = Align.Center,
        });
        game.Scene("dialogs/selection", () => new SelectionDialog(
            [.. design.Resources.Select(good =>
                new SelectionData(good.Name, good.Icon, LocalizerParams.CreateText(good.NameKey())))],
            LocalizerParams.CreateText("dialogs.choose"), extraDescriptionKey: "skip.text"));
    }
}
