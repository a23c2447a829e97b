using Velkor.Engine;

namespace Velkor.Benchmarks;

/// <summary>A card as the app builds them: a face put together from several things on one sheet, under foil if wanted.</summary>
sealed class CardFace : Component
{
    const string Holo = """
        uniform shader _MainTex;
        uniform float2 _Size;
        uniform float2 _Tilt;
        half4 main(float2 p)
        {
            half4 own = _MainTex.eval(p);
            float2 uv = p / _Size;
            float light = dot(own.rgb, half3(0.3, 0.6, 0.1));
            float band = uv.x * 1.1 + uv.y * 0.7 + _Tilt.x * 0.9 - _Tilt.y * 0.6;
            float3 rainbow = 0.5 + 0.5 * cos(6.2832 * (band * 2.2 + float3(0.0, 0.33, 0.67)));
            float shine = pow(0.5 + 0.5 * sin((uv.x * 0.8 + uv.y) * 6.0 - (_Tilt.x - _Tilt.y) * 5.0), 3.0);
            return half4(own.rgb + half3(rainbow * shine * 0.55 * (0.25 + 0.75 * light)) * own.a, own.a);
        }
        """;

    static readonly RunSlot<Shader> foil = new();
    static readonly RunSlot<Picture> picture = new();

    Label name = null!;

    public ShaderMaterial? Foil { get; private set; }
    public string Name { set => name.Text = value; }

    public static CardFace Build(SceneObject card, float scale, bool hasFoil)
    {
        var face = card.Add(new CardFace());
        card.Add(new Mask { Radius = 34 * scale });
        var sheet = card.Add(new Sheet { OneSided = true, CatchesPointer = true });
        card.New("Picture").Fill().Add<Image>().Picture = picture.Get(static () => SamplePicture.Make(1024)).Share();
        card.New("Band").Bottom(160 * scale).Add<Panel>().Color = Color.Black.WithAlpha(0.5f);
        face.name = card.New("Name").Bottom(100 * scale, 30 * scale).Add<Label>();
        face.name.FontSize = 64 * scale;
        if (hasFoil) sheet.Material = face.Foil = new ShaderMaterial(foil.Get(static () => new Shader("holo", Holo)));
        return face;
    }
}
