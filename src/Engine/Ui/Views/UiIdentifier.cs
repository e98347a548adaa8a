using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Views;

/// <summary>Names a view or widget that others need to find. Every view is known by its class.</summary>
public sealed record UiIdentifier(string Name)
{
    public static UiIdentifier Of<TView>() where TView : View => Of(typeof(TView));

    internal static UiIdentifier Of(Type view) => new(view.Name);
}

/// <summary>Lets its object be found while it is enabled.</summary>
public sealed class RegisterUiIdentifier(UiIdentifier identifier) : Component
{
    protected override void OnEnabled() => Get<IUiIdentifierService>().Register(identifier, Object);

    /// <summary>A view that is still fading away must not take the entry of its successor with it.</summary>
    protected override void OnDisabled()
    {
        var known = Get<IUiIdentifierService>();
        if (known.TryGetSceneObjectByUiIdentifier(identifier, out var holder) && holder == Object)
            known.UnRegister(identifier);
    }
}
