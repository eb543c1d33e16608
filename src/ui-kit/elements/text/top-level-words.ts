/** The endings by which an address without a scheme is recognised in running text. */
export const TOP_LEVEL_WORDS = `
  com org net edu gov mil int io co uk de fr jp au us ru ch it nl se no es info biz name me tv cc ws ca cn
  in br mx ar za kr sg hk tw my th vn id ph nz eg ng ke il ae sa qa kw om jo lb sy iq ir ly ma tn dz sd et
  ug tz gh ci sn zm zw bw mz na ao cm ml ne bf tg bj mg mu sc rw so dj km yt re mq gp gf nc pf vu fj to as
  mp gu pr vi do ht jm tt bb ag dm gd kn lc vc bs ky vg bm aw ai ms tc sx cw bq app dev tech online site
  shop store blog cloud digital services solutions media news today world plus pro web network systems
  global agency studio design consulting marketing finance health realty properties rentals legal dental
  medical clinic surgery attorney lawyer accountant insurance bank credit loan mortgage trading forex crypto
  bitcoin travel tours hotel flights vacations holiday restaurant food delivery pizza coffee bar pub club
  gym fitness yoga spa salon beauty fashion style shoes jewelry watch accessories furniture garden pet vet
  baby kids toys games sport sports soccer football basketball tennis golf cricket rugby hockey baseball
  racing cycling running swimming fishing hunting camping hiking outdoor adventure photography music movie
  film video book art gallery museum theater dance events tickets shows concerts festival party wedding
  education university college school academy institute course class tutorial training certification exam
  test quiz homework assignment project research thesis dissertation paper essay article journal magazine
  newspaper press publishing print library archive database software hardware computer laptop desktop mobile
  phone tablet ipad iphone android windows mac linux server hosting domain website email internet wifi
  security antivirus firewall vpn proxy download upload share stream broadcast podcast radio television
  cable satellite telecom communication chat message forum social facebook twitter instagram linkedin
  youtube tiktok snapchat pinterest reddit whatsapp telegram discord slack zoom skype teams meet dating
  match love relationship family friends community group team company corporation business startup
  enterprise organization association foundation charity nonprofit government military police fire emergency
  hospital pharmacy laboratory science technology engineering construction manufacturing production factory
  warehouse logistics shipping transport freight cargo import export wholesale retail ecommerce marketplace
  auction deals coupons discount sale clearance outlet mall shopping center plaza square market bazaar fair
  expo convention conference summit meeting workshop seminar webinar presentation lecture speech talk
  interview discussion debate panel roundtable symposium congress parliament senate assembly council
  committee commission board department ministry office bureau division section unit branch headquarters
  regional local national international worldwide universal
`
  .trim()
  .split(/\s+/);
