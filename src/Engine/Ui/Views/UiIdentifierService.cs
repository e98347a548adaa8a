using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Views;

public sealed record UiIdentifierAddedEvent(UiIdentifier UiIdentifier) : IGameEvent;

public sealed record UiIdentifierRemovedEvent(UiIdentifier UiIdentifier) : IGameEvent;

/// <summary>Tells whether a view is on the screen, finds it and closes it, for those who don't own it.</summary>
public interface IUiIdentifierService
{
    /// <summary>Takes the place of an earlier object with this identifier.</summary>
    void Register(UiIdentifier identifier, SceneObject sceneObject);

    void UnRegister(UiIdentifier identifier);

    bool Exists(UiIdentifier identifier);

    bool TryGetSceneObjectByUiIdentifier(UiIdentifier identifier, [NotNullWhen(true)] out SceneObject? sceneObject);

    /// <summary>Ends the view with the answer "nothing", if it is there.</summary>
    void TryForceCloseDialog(UiIdentifier identifier);
}

sealed class UiIdentifierService(IEventsDispatcher events) : IUiIdentifierService
{
    readonly Dictionary<UiIdentifier, SceneObject> lookUp = [];

    public void Register(UiIdentifier identifier, SceneObject sceneObject)
    {
        lookUp[identifier] = sceneObject;
        events.SendEvent(new UiIdentifierAddedEvent(identifier));
    }

    public void UnRegister(UiIdentifier identifier)
    {
        if (lookUp.Remove(identifier)) events.SendEvent(new UiIdentifierRemovedEvent(identifier));
    }

    public bool Exists(UiIdentifier identifier) => lookUp.ContainsKey(identifier);

    public bool TryGetSceneObjectByUiIdentifier(
        UiIdentifier identifier, [NotNullWhen(true)] out SceneObject? sceneObject) =>
        lookUp.TryGetValue(identifier, out sceneObject);

    public void TryForceCloseDialog(UiIdentifier identifier) =>
        (lookUp.GetValueOrDefault(identifier) as View)?.CompleteWithDefault();
}
