using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Guilds;

/// <summary>The level of the player's guild and the way to the next one. Without a guild it stays as it is.</summary>
/// <param name="experience">The item in the guild's inventory that its levels ask for.</param>
public sealed class GuildLevelDisplay(InventoryItemData experience) : LevelDisplay
{
    protected override void OnCreated() => Add(new UiElementRegisterer(UiElementType.GuildLevelDisplay));

    /// <summary>Shows a level and the experience that goes with it.</summary>
    internal void Show(int level, long held, bool isAnimated)
    {
        ShowLevel(level);
        if (isAnimated) Experience.SetValue(held);
        else Experience.SetValueWithoutAnimation(held);
        var (from, to) = (GetXpRequirement(level - 1), GetXpRequirement(level));
        ShowProgress(to < 1 || to <= from ? 1 : (float)((double)(held - from) / (to - from)), isAnimated);
        if (isAnimated) Flash();
    }

    protected override void OnEnabled()
    {
        ExperienceIcon.Item = experience;
        ExperienceIcon.InventoryType = InventoryTypes.GuildInventory;
        Disc.Interactable = false;
        var isAnimated = false;
        Watch(Get<IGuildInventoryService>().Held(experience), _ => ShowGuild(isAnimated));
        Listen<GuildUpdatedEvent>(_ => ShowGuild(isAnimated));
        isAnimated = true;
    }

    void ShowGuild(bool isAnimated)
    {
        if (Get<IGuildService>().CurrentGuild is { } guild)
            Show(guild.Level, Get<IGuildInventoryService>().GetAmount(experience), isAnimated);
    }

    /// <summary>All the experience that the level after this one takes; 0 if there is none.</summary>
    long GetXpRequirement(int level)
    {
        var levels = Get<IBalancingDataService>().Current.GuildLevels;
        if (level < 1 || level >= Get<IGuildService>().MaxGuildLevel) return 0;
        if (levels.Find(new Id<GuildLevelType>(level + 1)) is not { } next)
        {
            Log.Error<GuildLevelDisplay>($"Could not find guild balancing for level {level + 1}");
            return 0;
        }
        foreach (var needed in next.Requirements?.CurrentResourceState ?? [])
            if (needed.Item == experience) return needed.Amount;
        Log.Error<GuildLevelDisplay>($"Could not find guild xp requirement in resource state for level {level + 1}");
        return 0;
    }
}
