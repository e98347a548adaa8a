using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Buildings;

/// <summary>Which look a building wears, and which others the player owns for it.</summary>
public interface IBuildingSkinsService
{
    /// <param name="view">The model to show: the skin's, otherwise the building's own.</param>
    bool TryGetEquippedSkin(Building building, out SkinType? skin, out string view);

    /// <summary>Appends those of which the player holds one, in the order of the content.</summary>
    void FillWithUsableSkinsForBuilding(BuildingType building, ICollection<SkinType> skins);

    /// <summary>Null for its own look. Answers whether the building wears it now.</summary>
    Task<bool> SetBuildingSkinAsync(Entity building, SkinType? skin);
}

sealed class BuildingSkinsService : GameService, IBuildingSkinsService
{
    public bool TryGetEquippedSkin(Building building, out SkinType? skin, out string view)
    {
        skin = building.Type.AvailableSkins.Contains(building.Skin) ? Design.Skins.Find(building.Skin) : null;
        view = skin?.GetTemplateReferenceForLevel(building.Type.BuildingLevel) ?? building.Type.View;
        return skin is not null;
    }

    public void FillWithUsableSkinsForBuilding(BuildingType building, ICollection<SkinType> skins)
    {
        foreach (var skin in building.AvailableSkins.Select(id => Design.Skins[id]))
            if (Get<IPlayerInventoryService>().GetAmount(skin.Item) > 0) skins.Add(skin);
    }

    /// <summary>Only the first slot shows; the others travel back as they are.</summary>
    public async Task<bool> SetBuildingSkinAsync(Entity building, SkinType? skin)
    {
        var record = building.Get<BuildingParam>();
        var wanted = skin?.Id.Value ?? 0;
        if (record.Skin.FirstOrDefault() == wanted) return true;
        var request = new StyleBuildingRequest
        {
            BuildingId = record.BuildingId,
            SkinId = { record.Skin.Take(BuildingRecords.MaxSkins).Skip(1).Prepend(wanted) },
        };
        // The same look again is a wish of its own: another may have been chosen in between.
        var point = Get<WorldCamera>().ToWindow(building.Get<WorldPosition>().Value).Point;
        return await Get<IPlayerRequests>().AskAsync(request, point) is not null;
    }
}
