namespace Velkor.Backend.Worlds.Pellan;

/// <summary>First and family names, by where a family comes from. New names make new people: don't add any to a list that is in use.</summary>
internal static class PellanNames
{
    public static readonly IReadOnlyDictionary<Origin, NameList> All = new Dictionary<Origin, NameList>
    {
        [Origin.Nordic] = new(
            "Signe Tove Ylva Maren Siri Liv Runa Astrid Frida Elin",
            "Aksel Torben Leif Eskil Halvar Sindre Birger Joar Mattis Odd",
            "Aurdal Brekkhus Dalvik Engestad Fjellborg Grindheim Havnes Isaksdal Kvamsdal Lundegard Myrvold Nordkvist Ravnsborg Skogholm Strandvik Tjelder Ulvestad Vinterberg"),
        [Origin.Alpine] = new(
            "Anneli Theres Ronja Lioba Franka Mira Hedwig Jule Carla Vreni",
            "Anselm Bastian Corvin Emmerich Falk Gregor Henrik Kaspar Ruben Valentin",
            "Abendroth Birkenfeld Dornhofer Eichwald Falkenrath Grubinger Hallstetter Irmbach Kaltenbrunn Lichtwark Morgenthal Nussdorfer Rosskopf Silberhorn Steinhauer Tannhofer Wetterling Zirbel"),
        [Origin.Celtic] = new(
            "Aoife Bronwen Carys Eilis Fiona Isla Maeve Nesta Rhona Tegan",
            "Alasdair Bran Cormac Emrys Fergal Gwilym Lorcan Niall Rhodri Tavish",
            "Ardrey Ballintyne Carrowan Dunleary Fenwyth Glasgarry Harrowby Killoran Llanwyn Macrannoch Mulcarrick Penhallow Quilligan Rathbourne Strathairn Tremellyn Vaughlin Wyndlas"),
        [Origin.Iberian] = new(
            "Alba Beatriz Candela Graciela Ines Leire Marisol Noa Rocio Teresa",
            "Adrian Bruno Damian Esteban Gonzalo Iker Joaquim Lisandro Mateo Tiago",
            "Albarran Barrosal Carvalhal Dominguera Escarra Fontanar Galdeano Irazabal Lamarque Montalvan Navascues Olivenza Peraltada Quintanar Robledal Salcedan Torrealba Valdoviño"),
        [Origin.Andean] = new(
            "Amaru Killa Luciana Nayra Pilar Sami Urpi Wara Yma Zoe",
            "Alejo Inti Illari Rumi Sayri Tupaq Waman Yaku Kunaq Urin",
            "Achachi Ayarzo Callisaya Chuquimar Condorena Huaracha Illanes Laymeco Mamancha Pachacor Quilisme Sullcani Ticonavi Tupayan Uscamay Villcasana Wancani Yupandre"),
        [Origin.Caribbean] = new(
            "Anaïs Celestine Delphine Esmee Joelle Marvelle Odette Solange Tamika Yvette",
            "Anton Cyprian Desmond Edmar Jules Leandro Marlon Rafael Santos Winston",
            "Ancelineau Bellefleur Castellane Delacourt Etiennard Francoeur Grandpré Jolivard Lamontaine Maribeau Narvaes Ormeda Pascalin Quezalda Romaire Santelises Toussard Valcin"),
        [Origin.WestAfrican] = new(
            "Abena Adaeze Binta Efua Folake Ifeoma Kemi Nana Sade Yaa",
            "Akin Babajide Chidi Diallo Ekow Femi Kojo Obinna Sekou Tunde",
            "Abankwa Adetowo Agyekor Amoakwe Boatendu Chukwandi Dankwaro Eboremi Fashonu Gyanfio Iwuchendu Kessendo Nwobasi Ogunleri Olawande Sarpomba Tetterumi Uzomaka"),
        [Origin.EastAfrican] = new(
            "Amani Desta Eden Hawi Jendayi Kibibi Makena Nia Selam Wanjiku",
            "Abel Baraka Dawit Ezana Jabari Kamau Mosi Rashidi Tesfaye Zuberi",
            "Alemnesh Barakwe Chelongo Demissal Gachombe Haileso Jeptoran Kahuria Kiprandi Lemmasu Muthengi Mwandoro Njorogai Omwande Roboka Tadessu Wakori Yilmaru"),
        [Origin.Levantine] = new(
            "Amira Dalia Farah Hala Layan Mariam Nour Rima Samar Yasmin",
            "Adnan Bashir Elias Faris Hadi Karim Nadim Rami Tarek Ziad",
            "Abboudan Barakesh Darwazen Fakhouran Haddarin Jabbourel Kanaanor Khalidin Mansourel Nassifan Qabbanor Rahbaney Sabbaghel Shalhoubin Taroudi Wehbani Yazigar Zaatarin"),
        [Origin.Indian] = new(
            "Aditi Charu Devika Esha Ishani Kavya Meera Nila Rohini Tara",
            "Arjun Bhavan Chetan Dhruv Eshan Kiran Madhav Nikhil Rohan Vikram",
            "Achariyan Banerkar Chandrakar Deshmandi Ganguram Hariwal Iyenkar Jadhavan Kulkarath Lakhoti Mehranda Nambiran Oberwal Pillaikar Raghavar Sundaresh Thakural Varmandi"),
        [Origin.Japanese] = new(
            "Akari Chiyo Emi Haruka Kaede Mio Natsu Rin Sayuri Yuna",
            "Daichi Haruto Isamu Kazuo Makoto Noboru Ren Sora Takumi Yuto",
            "Akizora Amamori Fujigane Hanaoka Hoshikawa Ishibane Kagemori Kazahaya Kirishiro Minazuki Natsukawa Okitsune Sakurado Shirogane Tachibori Tsukishima Umezono Yukimura"),
        [Origin.Korean] = new(
            "Ara Bora Chae-won Da-in Ha-eun Ji-ah Mi-rae Na-ri Seo-ah Yu-na",
            "Dae-ho Eun-woo Gi-tae Ha-joon Jae-min Ki-beom Min-gyu Seo-jin Tae-oh Woo-bin",
            "Baekdan Chaeun Dokgo Eogeum Gangjeon Hwangbo Jegal Kangseo Maengho Namgung Okcheon Pyeongan Sagong Seomun Takhyun Tangun Wonhae Yeonje"),
        [Origin.Slavic] = new(
            "Alina Bojana Danica Jagoda Kalina Ludmila Milena Oksana Radka Zora",
            "Anton Bogdan Casimir Dragan Jaromir Kazik Ladislav Miro Stanimir Zoran",
            "Bohdalek Czarnowiec Dobravin Gorazdic Havranek Jasnowicz Kolesnar Lipovsek Morawiec Novogorac Ostrowiak Podgorski Radomiric Sokolnik Tvardenko Vesnic Wierzbak Zelenkov"),
        [Origin.Polynesian] = new(
            "Alani Hina Kailani Leilani Mahina Moana Pania Sefina Tiare Vaitea",
            "Afa Ioane Kaleo Keanu Manoa Nikau Rangi Sione Tavita Wiremu",
            "Aholeka Faleafu Hokulani Kahananui Kamakoa Leavasi Mahuikana Nakoatu Ngatikura Paepaetu Puaterangi Tamahori Tauhara Tuimavala Tupaimoe Vaituari Waikeria Whakatau"),
    };
}

internal sealed class NameList(string women, string men, string families)
{
    public string[] Women { get; } = women.Split(' ');
    public string[] Men { get; } = men.Split(' ');
    public string[] Families { get; } = families.Split(' ');
}
