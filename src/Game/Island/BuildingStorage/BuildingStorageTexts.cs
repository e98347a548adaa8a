using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Game.Island.BuildingStorage;

static class BuildingStorageTexts
{
    /// <summary>Each kind of storage has its own wording: "shed.production.NAME" or "shed.decoration.NAME".</summary>
    public static string TextKey(this BuildingStorageSettings storage, string name) =>
        storage.StorageType == BuildingStorageType.Decoration ? $"shed.decoration.{name}" : $"shed.production.{name}";
}
