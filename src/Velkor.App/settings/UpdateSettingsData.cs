using System.Text.Json.Serialization;

namespace Velkor.Settings;

/// <summary>Tells the older backend what the person has chosen; what is unset is not sent.</summary>
public static class UpdateSettingsData
{
    public sealed class RequestData
    {
        [JsonPropertyName("email_on")] public string? EmailOn { get; }
        [JsonPropertyName("sound_on")] public string? SoundOn { get; }
        [JsonPropertyName("lang")] public string? Language { get; }

        public RequestData(bool emailOn, bool soundOn) => (EmailOn, SoundOn) = (YesOrNo(emailOn), YesOrNo(soundOn));
        public RequestData(string language) => Language = language;

        static string YesOrNo(bool choice) => choice ? "yes" : "no";
    }

    public sealed class ResponseData
    {
        public int status_code { get; set; }
        public string? status_msg { get; set; }
    }
}
