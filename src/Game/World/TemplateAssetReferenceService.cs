using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.World;

/// <summary>Stand-ins for what can't be shown as it should be.</summary>
public interface ITemplateAssetReferenceService
{
    /// <summary>The key of a model, and of a view that shows it.</summary>
    string FallbackBuildingReference { get; }

    string FallbackBuildingGroupIconReference { get; }

    /// <summary>The same for a building of exactly this size; the fallback if there is none.</summary>
    string GetPlaceholderBuildingDefinitionBySize(int width, int height);

    UiNode SimpleFpsCounter();
}

sealed class TemplateAssetReferenceService : ITemplateAssetReferenceService
{
    public const int LargestPlaceholder = 4;

    public string FallbackBuildingReference => PlaceholderKey(1, 1);

    public string FallbackBuildingGroupIconReference => Names.FallbackBuildingGroupIcon;

    public static string PlaceholderKey(int width, int height) => $"placeholder/{width}x{height}";

    public string GetPlaceholderBuildingDefinitionBySize(int width, int height) =>
        width is >= 1 and <= LargestPlaceholder && height is >= 1 and <= LargestPlaceholder
            ? PlaceholderKey(width, height)
            : FallbackBuildingReference;

    public UiNode SimpleFpsCounter() => new SimpleFpsCounter();
}
