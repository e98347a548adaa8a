namespace Kestrel.Tidewood.Engine.Entities;

/// <summary>
/// Reasons to hide a view. The game names the other bits; each belongs to the feature that hides for that reason.
/// </summary>
[Flags]
public enum DisabledType
{
    None = 0,
    Scale = 1 << 1,
    DataSyncSourceDisabled = 1 << 6,
}

/// <summary>Why the entity's view is hidden. It is visible while there is no reason.</summary>
public record struct DisabledByType(DisabledType Value);

public static class DisabledByTypeExtensions
{
    extension(Entity entity)
    {
        /// <summary>Adds or takes back one reason; the others stay as they are.</summary>
        public void Hide(DisabledType reason, bool isHidden = true)
        {
            entity.TryGet<DisabledByType>(out var reasons);
            entity.Set(new DisabledByType(isHidden ? reasons.Value | reason : reasons.Value & ~reason));
        }

        public void Show(DisabledType reason) => entity.Hide(reason, isHidden: false);
    }
}
