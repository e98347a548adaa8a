namespace Kestrel.Tidewood.Protocol;

/// <summary>Why a world can't be opened or saved. Nothing of it is lost, and it goes on once that is mended.</summary>
public enum WorldProblem
{
    /// <summary>Neither the world nor any of its copies.</summary>
    Unreadable,

    /// <summary>It was last played with a newer version.</summary>
    Newer,

    /// <summary>Another server has it open.</summary>
    InUse,

    /// <summary>The disk is full.</summary>
    NoRoom,

    /// <summary>Its folder can't be read or written.</summary>
    NoAccess,
}
