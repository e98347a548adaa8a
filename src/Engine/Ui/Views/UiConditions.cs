using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Views;

/// <summary>Whether a view is on the screen; or, turned round, whether it isn't.</summary>
public sealed class IsDialogOpenScriptableCondition(Stage stage, UiIdentifier identifier, bool trueWhenOpen = true)
    : AScriptableCondition
{
    IDisposable? added, removed;

    public override bool IsConditionTrue() =>
        stage.Tools.Get<IUiIdentifierService>().Exists(identifier) == trueWhenOpen;

    public override bool CanConditionChange() => true;

    protected override void OnFirstConditionListenerAdded()
    {
        added = stage.Events.AddListener<UiIdentifierAddedEvent>(view => Notify(view.UiIdentifier, isOpen: true));
        removed = stage.Events.AddListener<UiIdentifierRemovedEvent>(view => Notify(view.UiIdentifier, isOpen: false));
    }

    protected override void OnLastConditionListenerRemoved()
    {
        added?.Dispose();
        removed?.Dispose();
    }

    void Notify(UiIdentifier changed, bool isOpen)
    {
        if (changed == identifier) ConditionUpdated(isOpen == trueWhenOpen);
    }
}

/// <summary>Whether a layer has a view; or, turned round, whether it has none.</summary>
public class IsUiOfCategoryOpenCondition(
    Stage stage, UiStackingCategory category = UiStackingCategory.Dialog, bool isOpen = true) : AScriptableCondition
{
    IDisposable? used, emptied;

    public override bool IsConditionTrue() => stage.Tools.Get<IUiStackingService>().IsCategoryInUse(category) == isOpen;

    public override bool CanConditionChange() => true;

    protected override void OnFirstConditionListenerAdded()
    {
        used = stage.Events.AddListener<UiStackCategoryIsUseEvent>(layer => Notify(layer.Category, isInUse: true));
        emptied = stage.Events.AddListener<UiStackCategoryNotIsUseAnymoreEvent>(
            layer => Notify(layer.Category, isInUse: false));
    }

    protected override void OnLastConditionListenerRemoved()
    {
        used?.Dispose();
        emptied?.Dispose();
    }

    void Notify(UiStackingCategory changed, bool isInUse)
    {
        if (changed == category) ConditionUpdated(isInUse == isOpen);
    }
}

/// <summary>Whether any view of a layer is open; or, without <paramref name="onAnyOpen"/>, all are gone.</summary>
public sealed class UiStackingCategoryCondition(
    Stage stage, UiStackingCategory category = UiStackingCategory.Dialog, bool onAnyOpen = true)
    : IsUiOfCategoryOpenCondition(stage, category, onAnyOpen);
