namespace Kestrel.Tidewood.Design;

/// <summary>The number of a design record; content files may write its name instead.</summary>
public readonly record struct Id<T>(int Value)
{
    public override string ToString() => $"{typeof(T).Name} {Value}";
}

/// <summary>A record that the game's other data, the server's state and the wire refer to by id.</summary>
public interface IRecord<T> where T : IRecord<T>
{
    Id<T> Id { get; }
    string Name { get; }
}

/// <summary>A record whose kind depends on its neighbours; written as "recipes/bread".</summary>
public readonly record struct Reference(string List, int Id)
{
    public override string ToString() => $"{List}/{Id}";
}
