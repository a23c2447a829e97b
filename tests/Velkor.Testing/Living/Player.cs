using System.Text.Json;

namespace Velkor.Testing.Living;

/// <summary>Somebody who lives in a <see cref="BusyWorld"/>. Asks as the app does: once more with the same words when an answer was lost.</summary>
public sealed class Player(BusyWorld world, int number)
{
    const int TokenExpired = 10004, Failed = 500, NoRoomLeft = 507;

    string? token, refreshToken;

    public string Profile { get; private set; } = "";

    /// <summary>The same for each run of a seed.</summary>
    public Random Random => world.Random;

    /// <summary>How many times a day this person comes, on average.</summary>
    public double Visits { get; } = number % 4 switch { 0 => 0.2, 1 => 1, 2 => 1, _ => 2.5 };

    /// <summary>Whether this person never gets an account, and so can't do everything.</summary>
    public bool IsGuest { get; } = number % 4 == 2;

    /// <summary>Comes for the first time, as a guest; at other times nothing need be done.</summary>
    internal Task Come() => token is null ? SignIn() : Task.CompletedTask;

    /// <summary>A name that nothing else has, as the app gives one to each press that must count once.</summary>
    public string NewName() => $"{Random.NextInt64():x16}";

    /// <summary>Gives the answer, which is no refusal unless <paramref name="mayRefuse"/> says so.</summary>
    /// <param name="isDelicate">Something may be lost or doubled here, so more goes wrong than elsewhere.</param>
    /// <exception cref="GivenUpException">The server cannot do it now, and says so: the person goes away and comes back later.</exception>
    public async Task<Reply> Ask(string route, string json = "{}", string method = "POST", bool mayRefuse = false, bool isDelicate = false)
    {
        var reply = await AskTwice(route, json, method, isDelicate);
        if (reply.Code == TokenExpired)
        {
            await SignIn();
            reply = await AskTwice(route, json, method, isDelicate);
        }
        return reply.Code == 0 || mayRefuse ? reply : throw new InvalidOperationException($"{Profile} asked {route} {json}: {reply.Text}");
    }

    public Task<Reply> Get(string route) => Ask(route, method: "GET");

    public async Task<JsonElement> Find(string route, string json, string list) => (await Ask(route, json)).Data.GetProperty(list);

    /// <summary>Chooses one of some things; none of none.</summary>
    public JsonElement? PickFrom(JsonElement list) => list.GetArrayLength() == 0 ? null : list[Random.Next(list.GetArrayLength())];

    // Nobody is a guest twice: a lost answer of the very first request would leave a profile behind that belongs to nobody.
    async Task SignIn()
    {
        var isNew = refreshToken is null;
        var reply = isNew
            ? await AskTwice("auth://auth/register_guest", "{}", "POST", false)
            : await AskTwice("auth://auth/refresh_jwt", $$"""{"refresh_token": "{{refreshToken}}"}""", "POST", false);
        if (reply.Code != 0) throw new InvalidOperationException($"{Profile} can't sign in: {reply.Text}");
        (Profile, token, refreshToken) = (Text("profile_id"), Text("jwt"), Text("refresh_jwt"));
        if (!isNew || IsGuest) return;
        await GetAccount();
        world.Members.Add(Profile);

        string Text(string name) => reply.Data.GetProperty(name).GetString()!;
    }

    // Where only the answer was lost, the name is taken the second time. The guest's tokens are good for the account, too.
    Task<Reply> GetAccount() => AskTwice("auth://auth/register_user", $$"""
        {"profile_id": "{{Profile}}", "user_name": "PLAYER{{number}}", "auth_type": "google", "access": "player{{number}}",
         "access_token": "{{world.Client.ProviderToken("google", $"player{number}")}}", "age_verification": true}
        """, "POST", false);

    async Task<Reply> AskTwice(string route, string json, string method, bool isDelicate)
    {
        while (true)
        {
            await world.BringTrouble(route, isDelicate);
            try
            {
                world.Client.Token = token;
                var reply = await world.Client.Send(world.Client.Request(method, route, method == "GET" ? null : json));
                if (reply.Code is not (Failed or NoRoomLeft)) return reply;
                if (world.IsDiskFull) throw new GivenUpException();
                throw new InvalidOperationException($"{Profile} asked {route} {json}: {reply.Text}");
            }
            catch (HttpRequestException)
            {
                await world.Recover();
            }
        }
    }
}

public sealed class GivenUpException() : Exception("The server cannot do this now");
