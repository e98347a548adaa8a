using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Ui.Input;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>Opens the build menu, and tells how much is new there.</summary>
sealed class BuildButton : HudButton
{
    readonly CountBadge news = new();

    public BuildButton() : base("build", "hud.build", isMain: true)
    {
        ActionAsync = () => Get<IUiStackingService>().AskAsync(new BuildDialog());
        Add(news);
        Add(new Shortcut(BuildingInput.OpenBuildMenu));
    }

    protected override void OnEnabled() => Watch(Get<SeenBuildings>().News, count => news.Count = count);
}
