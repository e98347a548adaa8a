using Google.Protobuf;

namespace Kestrel.Tidewood.Protocol;

/// <summary>Sent by the client on the game connection, and answered there.</summary>
public interface IRequest<TResponse> : IMessage where TResponse : IMessage<TResponse>, new();

/// <summary>
/// A question that fails with its connection, or if no answer comes soon. All others wait, and are sent again on the
/// next connection.
/// </summary>
public interface IFailsOnConnectionLoss;

/// <summary>
/// Sent by the server unasked. It comes on the notification connection, unless the client
/// <see cref="LoginRequest.WantsPushesInOrder">wants all of them in order</see> with the answers.
/// </summary>
public interface IPush : IMessage;

/// <summary>Always pushed on the game connection.</summary>
public interface IGamePush : IPush;
