namespace Velkor.Backend.Worlds;

public sealed record League(string Id, string Name, string ShortName, string Nickname, int Order);
