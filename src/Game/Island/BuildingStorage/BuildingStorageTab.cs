/*
 * Makes a tab with the storage's icon and title, and registers it as a UI element together with
 * its tab data.
 */
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.BuildingStorage;

sealed class BuildingStorageTab : Tab
{
    public BuildingStorageTab(BuildingStorageTabData data)
        : base(data.Storage.Icon, new Localizer(data.Storage.TextKey("tab"))) =>
        Add(new UiElementRegisterer(UiElementType.BuildingStorageTab) { Data = data });
}
