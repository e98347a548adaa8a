using Google.Protobuf;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>Ends a command with a status other than success. Nothing that it did remains.</summary>
sealed class Refused(StatusCode status, IMessage? response = null) : Exception($"Refused: {status}")
{
    public StatusCode Status => status;

    /// <summary>The body of the answer. Most refusals have none.</summary>
    public IMessage? Response => response;
}
