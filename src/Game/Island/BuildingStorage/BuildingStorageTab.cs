using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Island.BuildingStorage;

sealed class BuildingStorageTab : Tab
{
    public BuildingStorageTab(BuildingStorageTabData data)
        : base(data.Storage.Icon, new Localizer(data.Storage.TextKey("tab"))) =>
        Add(new UiElementRegisterer(UiElementType.BuildingStorageTab) { Data = data });
}
