using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Pointer;

namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>
/// A reusable cell of a list. Subscriptions made in <see cref="Fill"/> end before the next filling, so a late update
/// never lands in the wrong row. Lists are quickest if their cells have a fixed length.
/// </summary>
public abstract class ListCell<T> : UiNode, IReusedNode
{
    readonly List<IDisposable> subscriptions = [];
    CancellationTokenSource? emptied;
    object? entry;
    List<object> wording = [];
    bool isFilling;

    /// <summary>What it shows.</summary>
    public T Item { get; private set; } = default!;

    /// <summary>Its place in the list; −1 while it waits to be used again.</summary>
    public int Index { get; private set; } = -1;

    object? IReusedNode.Entry => entry;

    internal CellTemplate<T> Template { get; set; } = null!;

    /// <summary>Cancelled when it is to show something else.</summary>
    protected CancellationToken UntilEmptied => (emptied ??= new()).Token;

    protected abstract void Fill(T item);

    /// <summary>
    /// By what an entry is known while its details change, such as its number: then a press still reaches it at once.
    /// Others are known by what they say.
    /// </summary>
    protected virtual object? IdentityOf(T item) => null;

    /// <summary>Undoes what <see cref="Fill"/> did, as far as the next filling doesn't do so anyway.</summary>
    protected virtual void Empty() { }

    /// <summary>Its entrance animation, in lists whose entries appear one by one.</summary>
    public AAppearanceAnimation AppearanceAnimation { get; init; } = ScaleTweenAppearanceAnimation.Default;

    protected sealed override void UntilOff(IDisposable subscription)
    {
        if (isFilling) subscriptions.Add(subscription);
        else base.UntilOff(subscription);
    }

    internal void Show(T item, int index)
    {
        Clear();
        var before = Item;
        Item = item;
        Index = index;
        isFilling = true;
        Guard.Run(this, self => self.Fill(self.Item));
        isFilling = false;
        entry = IdentityOf(item) ?? (IsSameAs(before) ? entry : item);
    }

    /// <summary>Filled anew with what is equal or says the same, it is still the same to the player.</summary>
    bool IsSameAs(T before)
    {
        var said = wording;
        wording = Wording.Of(this);
        return EqualityComparer<T>.Default.Equals(before, Item) || wording.Count > 0 && wording.SequenceEqual(said);
    }

    internal void Clear()
    {
        if (Index < 0) return;
        Index = -1;
        emptied?.Cancel();
        emptied = null;
        foreach (var subscription in subscriptions) Guard.Run(subscription, ended => ended.Dispose());
        subscriptions.Clear();
        Guard.Run(this, self => self.Empty());
    }
}
