// The words behind the casing decision: function words, and the rules for all others (see casing.h).
//
// The rules were derived from the SCOWL word lists. Copyright 2000-2011 by Kevin Atkinson. Permission to use,
// copy, modify, distribute and sell these word lists, the associated scripts, the output created from the
// scripts, and its documentation for any purpose is hereby granted without fee, provided that the above
// copyright notice appears in all copies and that both that copyright notice and this permission notice
// appear in supporting documentation. Kevin Atkinson makes no representations about the suitability of this
// array for any purpose. It is provided "as is" without express or implied warranty.
#include "engine/values/casing.h"

namespace mvtm {

namespace {

// clang-format off
constexpr std::u16string_view functionWords[] = {
    u"a", u"abaft", u"aboard", u"about", u"above", u"absent", u"according", u"across", u"acrost", u"adjacent",
    u"afore", u"after", u"against", u"ain't", u"albeit", u"aloft", u"along", u"alongside", u"altho",
    u"although", u"am", u"amid", u"amidmost", u"amidst", u"among", u"amongst", u"an", u"and", u"anytime",
    u"apropos", u"are", u"around", u"as", u"aslant", u"assuming", u"astraddle", u"astride", u"at", u"athwart",
    u"atop", u"au", u"bar", u"barring", u"be", u"because", u"been", u"before", u"behind", u"being", u"below",
    u"beneath", u"beside", u"besides", u"beyond", u"but", u"by", u"can", u"can't", u"cannot", u"cause",
    u"chez", u"circa", u"come", u"con", u"concerning", u"considering", u"cos", u"could", u"cus", u"dare",
    u"despite", u"did", u"do", u"does", u"down", u"during", u"durst", u"early", u"effective", u"ere",
    u"everytime", u"except", u"excepting", u"excluding", u"failing", u"following", u"for", u"forasmuch",
    u"gainst", u"given", u"had", u"has", u"have", u"having", u"he", u"hence", u"her", u"hers", u"him", u"his",
    u"how", u"however", u"i", u"if", u"immediately", u"in", u"inasmuch", u"inbetween", u"inside", u"into",
    u"is", u"late", u"lest", u"let", u"let's", u"like", u"may", u"me", u"might", u"mine", u"minus", u"modulo",
    u"mote", u"must", u"my", u"near", u"neath", u"need", u"nigh", u"no", u"nor", u"notwithstanding", u"now",
    u"off", u"on", u"once", u"onct", u"onto", u"opposite", u"or", u"ought", u"oughta", u"oughter",
    u"oughtn't", u"out", u"outa", u"outside", u"outta", u"outwith", u"over", u"past", u"pending", u"per",
    u"plus", u"pon", u"preceding", u"provided", u"providing", u"pushing", u"qua", u"rather", u"regarding",
    u"respecting", u"round", u"sans", u"save", u"secundum", u"shall", u"shalt", u"she", u"should", u"since",
    u"so", u"starting", u"still", u"suppose", u"supposing", u"sur", u"syne", u"than", u"that", u"the",
    u"then", u"these", u"this", u"tho", u"those", u"though", u"thro", u"through", u"throughout", u"thru",
    u"thus", u"til", u"till", u"to", u"touching", u"toward", u"towards", u"unbe", u"under", u"underneath",
    u"unless", u"unlike", u"until", u"unto", u"up", u"upon", u"used", u"usedn't", u"versus", u"via", u"vice",
    u"wanting", u"was", u"wast", u"were", u"what", u"whatever", u"whatso", u"whatsoever", u"when", u"whenas",
    u"whenever", u"whensoever", u"where", u"whereas", u"whereto", u"whereupon", u"wherever", u"whether",
    u"which", u"whichever", u"whichsoever", u"while", u"whiles", u"whilst", u"who", u"whoever", u"whom",
    u"whomever", u"whomsoever", u"whomsomever", u"whosesover", u"whosever", u"whoso", u"whosoever", u"why",
    u"will", u"with", u"within", u"without", u"won't", u"would", u"yes", u"yet", u"you", u"your", u"yours",
};

// Rules stand in lower case, because the stem is lowered before the lookup, and in ascending order
// of their UTF-16 units, which nothing sorts afterwards: «$» comes before «*», and both before «-»
// and the letters, as in bang$L, bang*U, bang-*L. A longer path is an exception to a shorter one:
// ab*L covers words in «ab», abb*U takes «abb» out of it, and abbe*L takes «abbe» out again, so
// «Abbey» is judged by the last. By the bang rules «bang» itself is L but «Bangkok» U. In a raw
// literal a comment would be read as rules.
constexpr std::u16string_view rules = uR"(
a$L a-*U a.*L aard*L aaron$U ab*L abb*U abbe*L abbo*L abbr*L abdica*L abdo*L abduct*L abe$U abe*L abel*U aberr*L
abide*L abili*L abr*L abras*L absc*L abse*L abso*L abst*L absurd*L abun*L abus*L abut*L abysmal*L abysses*L
aca*L academ*L acap*U acc*L acco*L accomm*L accompa*L accompli*L accre*L accru*L ace*L ach*L acha*U ache$L
acid*L acin*L ack*L acm*L acne*L acor*L acou*L acqu*L acre*L acri*L acrob*L acron*L acros*L acry*L act*L acta*U
actor*L acum*L acup*L acute*L ad-*L ada*U adag*L adam$U adam*L adapt*L add*L adda*U addict*L addin*L additi*L
ade*U adep*L adeq*L adhe*L adi*L adir*U adj*L adm*L ado*L adole*L adoni*U adro*L ads*L adul*L adum*L advan*L
adventu*L adver*L advic*L advis*L advoca*L adz*L ae*U aeon*L aer*L aes*U aest*L aet*L af*L afg*U afr*U afra*L
afre*L agai*L agar*L age*L agg*L aggi*U agh*L agi*L agl*L agla*U agn*U agno*L ago*L agr*L agra$U agric*L ah*L
aha$L ahm*U ahr*U aid$L aide*L aidi*L aids$L ail*L aim*L air*L aire*U aisl*L ajar*L ak*U aki*U akim*L akin*L
al*U ala*U alac*L alar*U alarm*L alas$L alas*U alb$L alba$U alba*L alban*U albe*U albei*L albi*U albino*L
album*L alc*U alch*L alcoho*L alcove*L ald*U alde*U aldehyd*L alder*L ale$L ale*U aleph*L aler*L ales*L alg*U
alga*L alge*U algeb*L algo*U algor*L ali*U alia*L alib*L alie*L alig*L alik*L alim*L aliv*L alkal*L all$L all-*L
alla*U allay*L alle*L allen*U alli*L allo*L allu*L ally$L alm*L alma*U almanac*L almon*L almos*L alo*L alph*U
alpha*L alps*U alr*L als*U also$L alt*L alta*U altar*L alum*L alw*L am$L am*U amalga*L amand*U amas*L amate*L
amaz*L amazo*U amb*L ame*U amel*L amen*L amet*L amia*L amic*L amid*L amm*L amma*U amn*L amo*L amos$U amp*L amu*U
amul*L amus*L an*L ana*U anach*L anae*L anag*L anal*L anap*L anarc*L anat*L anatom*L and$L and*U andi*L ang*U
ange*U anger*L angi*L angl*U angle*L angr*L angs*L angui*L angular*L anim*L anis*L ankl*L ann*U anne$U anne*L
anni*L annie*U anno*L annu*L ano*L anou*U ans*U answ*L ant*L anta*U antac*L antagoni*L anth*L antho*U anthol*L
anti-*L antib*L antic*L antid*L antifre*L antih*L antip*L antiqu*L antis*L antit*L anto*U anton*U antony$U
antony*L antw*U anus*L anz*U ao*L apar*L apath*L ape*L apen*U aph*L apie*L apin*L apl*L apo*L apol*L apoll*U
app*L appal$L appall*L appar*L apr*U apri*L april*U apro*L apse$L apt*L aqu*U aqua*L aquarium*L aque*L ar*U
arb*L arc*L arct*U arden$U arden*L ardo*L arduo*L are*L areq*U arg*L arge*U argo*U ari*U aria$L arid*L arig*L
aris*L aristo*L aristot*U arith*L ark$L ark*U arks*L arm'*L arm*L arma*L armag*U arman*U arme*L armen*U armi*L
arming$L armor*L armour*L arms$L aro*L arp*L arr*L arrh*U ars*L art*L arth*L arthu*U as$L as*U asbe*L asc*L
ase*L ash*L asham*L ashca*L ashe$U ashe*L ashk*U ashle*U ashu*U asi*L asia*U asim*U ask*L asl*L asp*L ass*L
assa*L assam*U assi*L assist*L assy*U ast*L asta*U asto*U astoni*L astou*L astut*L asu*L asy*L at*L ata*U atav*L
athe*L athen*U athl*L atki*U atla*L atlant*U atmosp*L atr*L atre*U ats*U att*L attir*L attit*L attl*U attun*L
atwi*L aub*L aubr*U auct*L aud*U audac*L audi*L aug*U augh*L augm*L augu*U augur*L auk*L aunt*L aur*U aura*L
auran*U aus*U ausp*L aust*U auster*L aut*L auxi*L ava*L avala*L aven*L avent*U aver$L avera*L avers*L avert*L
avi*U avia*L avid*L avo*U avoc*L avoi*L avow*L aw*L ax*L axu*U ay*U ayat*L aye$L ayes$L aza*U azal*L azer*U
azi*L azo*U azt*U azu*L b-*U ba*U baa*L baal*U baat*U bab*L babb*U babbl*L baby$L baby-*L babys*L bac*L baca*U
bacc*L bacch*U bach*U bache*L bacte*L bad$L bad*L bad-*L bade$L baf*L bag*L bagh*U bagu*U bai*U bail*L bain*L
bait*L baiz*L bak*L baku*U bal*U balan*L balc*L bald*L baldw*U bale*L balk$L ball*L balm*L balo*L bals*L bambo*L
ban*L bang$L bang*U bang-*L banj*U banjo*L bante*L baob*L bap*L bar*L bara*U barb$L barbe*L barc*U barn$L barq*U
barr*L barry*U bart*U barte*L baru*U bary*U bas*U basa*L base*L basel$U basel*L bash*L basi*L basie$U bask*L
bass*L bast*L bat$L batc*L bate$L bath*L baths$L bato*L bats*L batt*L bau*L baud$L baud*U baue*U bauh*U baum*U
baw*L bay$L bay*U bayb*L bayi*L bayo*L bays*L baz*L be*L bea*L bear*L beard*L beards$L beau$L beau*U beaut*L
beca*L beck$L beck*U becko*L beco*L bed$L bed*L bed-*L bede$U bede*L bedo*U bee$L beec*L beef*L beeh*L beek*L
been$L beep*L beer$L bees*L beet*L beeth*U beev*L beh*L behal*L behav*L behr*U bei*U beig*L bein*L bek*U bel*U
belabo*L belc*L bele*L belf*L beli*U belie*L belit*L bell*L bella$U belo*L belt*L bely*L ben*U benc*L bend*L
bene*U benea*L benef*L benev*L beni*U benig*L bent$L bent*U benum*L beow*U ber*U bera*L bere*L berm$L berm*U
berr*L bers*L bert*U berth*L beryl*L bes*L bess*U bet*L bete*U beth*U bets$L bett*L betty*U beu*U bh*U bhaj*L
bi*L bia*L bial*U bib*L bibl*L bible$B bic$U bic*L bie*L bier$L bif*L big$L big*L big-*L bigf*U bike*L bikini$B
bil*L bilb*U bill$B bill*L bim*L bimi*U bin*L bio*L biok*U bip*L bir*L birk*U birm*U biro$U bis*L bisc*U biscu*L
bisho*L bism*U biss*U bit*L biv*L biw*L biz*L bize*U bla*U blab*L black*L blackf*U blacks$L blad*L blag*L blah*L
blam*L blan*L blar*L blas*L blata*L blaz*L blea*L bled*L blee*L blem*L blend*L bles*L blew*L bli*L bligh$U
bligh*L blo*L bloc$L block*L bloe*U bloo*L bloom$L blub*L blud*L blue*L bluf*L blui*L blun*L blur*L blus*L bo*U
boa$L boar*L boas*L boat*L bob*L bod*L bodh*U bodl*U bof*L bog*L boga*U boil*L bol*L bole$L boli*U bols*U
bolst*L bolt$L bomb*L bon*L bona*U bonan*L bone*L bonn$U bonn*L bono*U boo*L bool*U bop*L bora*L border*L bore*L
boreas*U borg*U bori*L born*L borne$L borou*L borr*L bors*L bos*U bosh$L boso*L boss*L bot*L bots*U bottl*L
botto*L bou*L bourg*L bovi*L bovv*L bow$L bow-*L bowd*L bowl*L bowm*L bows*L box*L boy$L boy*U boyc*L boyf*L
boyh*L boyi*L boys*L boz*L bra$L bra*U brac*L brae*L brag*L brai*L brail*U brak*L bram*L bran*L brand$L brandi*L
bras$L brash*L brass*L brat$L brav*L braw*L bray*L braz*U braze*L bre*U brea*L bred*L bree*L bret*U breth*L
brev*L brew*L bri*L bria*L brian*U brid*L bridge$L brie$U brie*L brig$L brig*U briga*L bright*L brisk*L brist*L
brit*U britc*L brittl*L bro*L brob*U bronc*L bronz*L broo*L brook$L brow*L brown*L browns$L brr*L bru*U brui*L
brunc*L brunet*L brus*L bruss*U brut*L brutu*U bry*U bub*L bube*U buc*L buch*U bud*L buda*U budd*L buddha*?
buddhis*U buddhism*? budw*U buff*L bug*L bugz*U buil*L buk*U bul*L bula*U bulf*U bulg*L bulga*U bult*U bum*L
bun*L bund*U bundl*L bunio*L buns$L buny*U buo*L bur$L bur*U burb*U burbl*L burd*L bure*L burg*L burgo*U burgu*U
buri*L burl*L burn*L burns$L burp*L burq*L burr*L burs*L bury*L bus$L busb*L buse*L bush*L busi*L busk*L busl*L
buss*L bust*L busy*L but*L buxo*L buy*L buz*L by$L by*U by-*L bye*L byer*U byg*L byl*L byp*L bys*L byt*L byw*L
ca*U cab*L cabe*U caboo*L cabr*U cac*L cad*L cadi*U caf*L cage*L cagi*L cah*L caj*L caju*U cak*L cal*U calam*L
calc*L calcul*L calen*L calf*L cali*U caliber*L calibr*L calic*L calip*L calis*L calk*L call*L callab*L calm*L
calo*L calu*L calv*U calve$L caly*L cam*L camb*L cambo*U cambri*U came$L cameo*L camer*U camera*L camis*L camu*U
can$L can'*L cana*U canal$L canar*L canc*L cand*L cane*L cani*L cank*L cann*L cano*L canon$B canon*L cans*L
cant*L canto$L canv*L cany*L cap$L cap*U cap-*L capa*L cape$L cape*U caped*L caper*L capes*L capi*L capit*L
capitoline*U capl*L capp*L caprice*L capricious*L caps*L capt*L car*L cara$U cara*L carac*U caravan*L cari*L
carib*U caribo*L caring$L carl*U carm*U carn*U carna*L carnap$U carniv*L caro*L carol$B carol*L carolin*U cars$L
cart*L cartels*L carth*U cartila*L cartwheel*L caru*U cary$U cary*L cas*U casc*L case*L cash*L casi*L cask*L
cass*U casse*L casso*L cast*L castra*L casu*L cat*L cathed*L catho*? catio*L cato$U cats$L catt$U catt*L catu*U
cau*L cauc*U caucu*L cav*L cavor*L caw*L cd$U ce*U ceas*L ceda*L cede*L cedi*L cei*L cel*U cele*L celib*L cell*L
cellist*L cem*L cens*L cent*L centaur$L cera*L cere*U cerea*L cereb*L cerem*L ceri*L cert*L ceru*L cervi*L ces*L
cet*L cetu*U cha*U cha-*L chaf*L chagr*L chain*L chair*L chal*L chald*U cham*L chan*U chanc*L chandelier*L
change*L changin*L channe*L chant*L chantin*L chao*L chap*L chapla*L char*L charl*U charla*L charo*U chas*L
chat*L chateaus*L chau*U chauf*L chauv*L che*U chea*L check*L ched*L chee*L chef*L chem*L cheq*L cher*U cheri$U
cheri*L cherr*L cheru*L ches*U chess*L chest*L chester*U chew*L chi$L chi*U chic*L chica*U chid*L chie*L chiff*L
chig*L chil*L chile*U chim*L chin*L china$U chine*U chino$L chip*L chipp*L chipper*L chiro*L chirp*L chis*U
chise*L chit*L chitterlings*L chiv*L chlor*L choc*L choct*U choi*L chok*L chol*L choo*L chop$L chopp*L chops*L
chor*L chos*L chou$U chow*L christ$U christ-*U christi*U christm*U chro*L chrysa*L chub*L chuc*L chuf*L chug*L
chum*L chun*L chur*L chut*L chy*L ci*U cia*L cica*L cid$U cide*L ciga*L cil*L cin*L cinch*L cinder*L cindered*L
ciph*L circa*L circl*L circu*L cirr*L cis$L cisg*L cist*L cit*L civ*L cl*U cla*L claim*L claire$U clairv*L
clar*U clari*L clau*U clause$L claustrophob*L cle*L clem$U cleo*U clever*L cli*U clic*L clie*L cliff*L clim*L
clin*L cline$U clint*U clip*L cliq*L clit*L clo*L clor*U clove*L clu*L co-*L co.*U coa*L cob*L cobbl*L coca*L
cocc*L coch*U cochl*L cock*L coco*L cod*L cody$U coe*L coffe*L coffi*L cog*L coh*L cohab*L coif*L coil*L coin*L
coir*L coit*L cok*L col*U cola*L cold*L coli*L coll*L colli*U collid*L collie*L collision*L colo*L colomb*U
color*L colora*U colorat*L colossa*L cols*L colt$L column*L com*U coma$L comb*L come*L comf*L comi*L coming*L
comm*L commun*L commut*L compac*L compan*L compar*L compas*L compat*L compel*L compen*L compete*L competi*L
compi*L compl*L compo*L compr*L compu*L comra*L con$L con*U conc*L conco*L concorda*L cond*L cone$L conf*L
confid*L configu*L confin*L confirm*L confis*L confus*L cong*L congo*U congr*L congregate*L congregation$L
congres*L coni*L conj*L conk*L conn*L connect*L connecting$L connection*L connectiv*L conqu*L cons*L consider*L
consig*L consis*L const*L constant$L consul*L consum*L cont*L contemp*L conten*L contes*L contex*L contra*L
contri*L contro*L conu*L conval*L conve*L convi*L convo*L convu*L cony$L coo*L cop$L cope*L copen*U coper*U
copi*L copl*U copp*L copr*L cops*L copul*L copy*L coqu*L cor*U coral*L corb*L cord*L cordon*L core*L corg*L
cork*L corm$L corn*L cornie*L cornw*U corol*L coron*L corp$U corpor*L corps*L corpu*L corr*L correct*L correl*L
corresp*L cors*L corsi*U corti*L coru*L cosh*L cosi*L cosm*L cosp*L cost*L cosy*L cot*L coto*U cots$L cou*L
could$L coura*L couri*L cours*L court*L cousi*L cove*L covena*L cow*L cowpo*L cox*L coy*L coz*L crab*L crabb*L
crabbed$L crac*L crad*L craf*L crag*L cram*L cranb*L crane*L crani*L crank*L crap*L cras*L crat*L crav*L craw$L
crawl*L crayf*L crayo*L craz*L crea*L cred*L cree$U cree*L crem*L cren*L creos*L crep*L cresc*L crest*L cret*U
creti*L crev*L crew*L cri*L crick*L crim*L crime$L crio*U cro*L croa*L croat*U croe*U crom*U crony*L cross*L
cruc*L crud*L crue*L cruis*L crul*L crum*L crun*L crusad*L crush*L crust*L crut*L crux*L cry*L cs$L ct*U cu*U
cub*L cuba*U cuck*L cucu*L cud*L cue*L cuf*L cuin*L cuisine*L cul*L culb*U cum*L cumbersome*L cumm*L cumming$L
cun*L cup*L cur*L cus*L custa*L custo*L cut*L cya*L cyb*L cyber*L cycle*L cycli*L cyclon*L cyli*L cym*L cyn*L
cynt*U cypr*U cypre*L cyr*U cys*L cyt*L cza*L cze*U da*U dab*L dachsh*L dact*L dad*L dada*U daem*L daff*L daft*L
dagg*L daguerreotyp*L dai*L dal*U dall*L dalla*U dam*L damag*L dami*U damo*U dan*U danc*L dand*L dang*L dank*L
dapp*L dar*U dare*L daring*L dark*L darl*L darn*L dart$L dash*L dast*L dat*L dau*L daughter*L daum*U dawd*L
dawn*L day*L daytim*L daz*L de-*L dea*L dean$L deba*L debili*L debit*L debona*L debor*U debri*L debt*L debug*L
debun*L debut*L dec*U decade*L decaf*L decam*L decan*L decap*L decathl*L decay*L dece*L decem*U deci*L deck*L
decked*L decl*L deco*L decr*L dedi*L deduc*L dee$U dee*L def*L degene*L degr*L dehum*L dehy*L deic*L deif*L
deign*L deit*L dejec*L del*U dela*U delay*L dele*L deli$L deliber*L delic*L delig*L delimi*L delin*L delir*L
deliver*L delta*L delu*L delv*L demag*L demand*L demar*L demean*L demen*L demeri*L demi*L demo*L democra*L
demu*L demystif*L den$L den*U dena*L dend*L deni*L denis$U deno*L dens*L dent*L denu*L deny*L deodor*L dep*L
der*L desa*L descant*L descen*L descr*L dese*L desi*L desk*L deso*L desp*L dess*L dest*L desu*L deta*L dete*L
deth*L deto*L detr*L detro*U deuc*L deval*L devas*L develop*L devia*L devic*L devil*L devio*L devis*L devo*L
devon*U dew*L dewa*U dewe*U dexter$U dexter*L di*U di-*L diab*L diac*L diagn*L diago*L diagra*L dial*L diam*L
dian*U diape*L diaph*L diar*L diat*L dib*L dic*L dicke*L dicken*U dicky*L dict*L dictat*L did$L dida*L didd*L
die*L dief*U diego*U diff*L dig*L dik*L dila*L dile*L dili*L dilly*L dilut*L dim*L dine*L ding*L dinin*L dink*L
dinn*L dino*L dins*L dioce*L dion*U diox*L dip*L dire*L dirg*L dirk*L dirt*L dis*L disc*L discla*L disclo*L
disil*L disin*L disne*U disre*L disrob*L disrup*L dissa*L disse*L dissi*L disso*L dissu*L dista*L diste*L
distil*L distin*L disto*L distr*L disturb*L ditch*L dithe*L ditt*L diur*L diva*L dive*L divi*L divo*L divul*L
divv*L dizz*L do$L do-*L doc$B doc*L dodd*L dodge*L dodgi*L dodo*L doe*L dof*L dog*L doi*L dol*L dolb*U
dolorous*L doma*L dome*L domic*L domin*L doming$L domini*U dominio*L don'*L don*L dona*U donat*L done$L donn*U
doo*L dool*U dope*L dopi*L dor*U dork*L dorm*L dorsal*L dory*L dos*L dost*U dot*L dou*L doua*U doug*U dough*L
dov*L dow*L doxo*L doye*L doz*L dr$U dr*L dr.*U dra*L draconian*L drama$L dramati*L drank*L drav*U drea*L dred*L
dreg*L dren*L dress*L drew*L dry*L dryd*U du*L dual*L dub$L dub*U dubb*L dubi*L dubs*L dud*L dudl*U duis*U
dulc*L dull*L duly*L dumb*L dumm*L dump*L dun-*L dunce*L dung*L dunk*L dunkin*L dunn*L dur*U durab*L durat*L
dure*L duri*L dusk*L dust*L dut*L dutc*U duve*L dwar*L dwe*L dwin*L dy*L dyla*U e.*L each*L eag*L ear*L earh*U
earth*L earth-cr*U eas*L east$B easter$U easter*L eastwa*L eat*L eave*L ebb*L ebe*U ebony*L ebul*L ec*L eco$B
eco*L ecu*L ecuado*U ed*U ed.*L eddie$U eddie*L eddy*L ede*L eden*U edg*L edga*U edi*L edin*U edis*U educ*L
eek*L eel*L eeri*L eff*L egal*L egg*L egl*L ego*L egre*L egy*U eh*L ehr*U ei*U eide*L eig*L eithe*L ejac*L
eject*L eke*L ekin*L el*U ela*U elabo*L elap*L elasti*L elat*L elb*U elbo*L elde*L elect*L electri*L electro*L
eleg*L elem*L elep*L elev*L elf*L eli*U elici*L elid*L elig*L elimi*L elit*L elixi*L elk*L elle*U elli*U ellip*L
elm$L eloc*L elong*L elop*L eloq*L els*U else*L elu*L elul$U elv*U elve*L em*L emi*L emil*U emm*U en*L enab*L
enact*L enam*L end*L endy*U eng*L engen*L engl*U eni*U enig*L enki*U eno*U enor*L enoug*L enr*L enrich*L eon*L
epa*L ephe*L ephes*U epic*L epictetus*U epicures*L epid*L epig*L epil*L epis*L episco*U epit*L epo*L eps*U
epsi*L equa*L eque*L equi*L er*U era*L erat*U erect*L erg*L erm*L ero*L eros*U erosi*L err*L erron*L error*L
erst*L eru*L ery*L es*U esc*L eso*L esp*L espe*U espec*L esq*L essa*L esse*U essenc*L essent*L est*L este*U
estee*L ester*L esth*U esto*U et*U eta*L etc*L eter*L ethere*L ethi*U ethic*L ethn*L etho*L eti*L etym*L eu*U
euc*U euca*L eulog*L eun*L euphe*L eupho*L eur*U eure*L euth*L ev*L evac*L evad*L eval*L evangel*L evans*U
evapo*L evasi*L eve$B even*L ever*L everes*U evict*L eviden*L evil*L evin*L evis*L ewe*L ex-*L exac*L exag*L
exalt*L exam*L exasp*L exc*L excava*L exceed*L excel*L excep*L excer*L exces*L exe*L exerci*L exert*L exf*L
exha*L exhi*L exhort*L exhum*L exig*L exil*L exist*L exit*L exod*L exon*L exor*L exoti*L exp*L exqu*L extan*L
exte*L exti*L exto*L extr*L exube*L exud*L exul*L eye*L ezo*L fa*U fabl*L fabric*L fabu*L fac*L face*L faceb*U
fad*L faec*L fag*L fagi*U fail*L fain*L fair*L faith*L fake*L faki*L falco*L fall*L false*L falsi*L falt*L fam*L
fan*L far$L far-*L faraw*L farc*L fare*L fari*L farm*L fart*L fasci*L fashion*L fast*L fat*L fati*L fatim*U
fauc*L fault*L faun*L faus*U fav*L fawn*L fax*L faz*L fe*L feb*U felin*L fell*L felo*L felt*L fen*L feni*U
fer-*L ferme*L fern*L fero*L ferr*L fertil*L ferv*L fia*L fib*L fiber*L fiberglass*L fiche*L fick*L ficti*L
fid*L fie*L fif*L fift*L fifty*L fifty-*L fig*L fig.*L fiji*U fila*L filb*L filc*L file*L fili*L filip*U fill*L
film*L filt*L fin*L finl*U finn*U fir*L fisca*L fish*L fiss*L fist*L fit*L fitz*U five*L five-*L fix*L fizz*L
fjo*L fl*L fla*L flank*L flann*L fle*U flea*L flec*L fled*L flee*L flesh*L fleu*L flew*L flex*L float*L flock*L
flog*L floo*L flop*L flor*U flora*L flori*L florid*U flos*L flot*L flou*L flow*L foal*L foam*L fob*L foca*L
focus*L fodd*L foe*L fog*L foib*L foil*L foist*L fold*L foli*L folk*L foll*L fomen*L fond*L fondan*L font*L
food*L fool*L foot*L fop*L for*L form*L formo*U forr*U forte*L forth*L forti*L fortn*L fortr*L fortu*L forty*L
forty-*L fossi*L foster*L foug*L foul*L found*L fount*L four$L four-*L fours*L fourt*L fowl*L fowled*L fox*L
foye*L fr*L frac*L fragi*L fragm*L fragr*L frail*L fram*L franc*L france*U franci*U franco*U frant*L frat*L
fraud*L fraug*L fray*L frazz*L fre*U frea*L frec*L free*L freema*U freeth*L freig*L fren*L frenc*U freq*L
fresh*L fret*L fri*L frid*L frida*U frie*L fried$L fris*U frisk*L fritt*L fro*L frob*U froi*U from$L fu*U fuc*L
fud*L fuel*L fugi*L fulc*L fulf*L full*L fulm*L fum*L fun*L funa*U fur$L fur-*L furb*L furi*L furl*L furn*L
furo*L furr*L furs*L furt*L fury*L fuse*L fusi*L fuss*L fust*L fut*L fuzz*L gab*L gabo*U gabr*U gad*L gae*U
gaf*L gag*L gaga$L gage$U gai*U gaie*L gail$U gail*L gain*L gait*L gal$L gal*U gala$L gala*U galac*L galas$L
galax*L gale$L gall*L galo*L gals$L galva*L gam*L gama*U gamo*U gan*L gand*L gandh*U gane*U gany*U gap*L gar*U
gara*L garb*L garde*L garg*L garis*L garl*L garm*L garn*L garr*L gart*L gas*L gasc*U gate*L gath*L gau*U gauc*L
gaud*L gauge*L gaun*L gauz*L gave*L gaw*L gawa*U gay*L gayl*U gaze*L ge*U gea*L gec*L ged*L gee$B gee*L gei*L
geig*U gel$L gela*L geld*L gelled$L gels$L gem$L gemi*U gems$L gen-*U gend*L gene*L genev*U geni*L genoc*L
genr*L gens$L gent*L gento*U genu*L geo$U geo*L geof*U geor*U gera*U geran*L gerb*L germ*L german*U gers*U
geru*L ges*L get$L get-*L geta*L gets$L gett*L getty*U gew*L gey*L gha*U ghas*L ghe*L ghen*U ghi*U gho*L gi*U
gia*U giant*L gib*L gibr*U gibs*U gid*U gidd*L gif*L gig*L gil*U gild*L gill$L gilt*L gim*L gin$L ging*L ginn*L
gins$L gins*U gir*L giraf*L gis*U gist$L git$L gite$L giv*L giz*L giza$U gl*L glac*L glad*L glads$L glam$L
glamo*L glan*L glar*L glas*U glass*L glaz*L gle*L glen$L glen*U glo*L glou*U gn*L gno*L gnos*U go$L go-*L goa*U
goad*L goal*L goat*L gob$L gob*U gobb*L gobl*L gobs*L god$U god-*L godc*L godd*L godf*L godi*U godl*L godm*L
godp*L gods*L godt*U godu*U goe*U goer$L goes$L gof*L goff*U gog*U gogg*L goin*L goit*L gol*U gold$L gold*U
gold-*L golde*L goldf*L golds*L golf*L goll*L gom*U gon*L gonz*U goo*L good*L goodm*U goody$L goog*U gool*U
gop*L gor*U gore$L gorge*L gori*L gory$L gos*L got*L goth*U gou*L goud*U goula*L goun*U gov*L gow*L goya*U gra*L
grace*L gracio*L grah*U gram*L gramma*L gre*U grea*L greb*L gree*U greed*L green*L greenla*U greens$L greet*L
greg$U greg*L grego*U grem*L grew$L grey*L gri*L grie*U grief*L griev*L grif*U grim*L grimm$U grimm*L gris$U
gris*L groa*L groc*L grog*L groi*L groo*L grope*L gross*L grote*L grott*L grou*L grov*L grow*L groy*L gru*U
grub*L grud*L grue*L gruf*L grumb*L grump*L grung*L grunt*L gu*U gua*U guac*L guarant*L guard*L guav*L gub*L
gue*U gues*L guff*L gui*U guid*L guil*L guinea$L guis*L guit*L gul*L gum*L gun*L gunt*U gupp*L gur*L gurk*U
gus$U gus*L gut$L gut*U guts*L gutt*L guv$L guy*L guya*U guys$L guzz*L gw*U gyb*L gym*L gyn*L gyp$L gypp*L
gyps$L gyr*L h-*U ha$L ha-*L hab*L haba*U hac*L had$L had*U hadd*L haem*L haft$L hag*L haga*U hagi*U hagu*U
hai*U haik*L hail*L hair*L haj*L hake$L hal$U hal*L hald*U hall*L hallo*U halls$L hals*U ham$L ham*U ham-*L
hamburg$U hamle*L hamme*L hammi*L hamp*U hampe*L hams$L hamst*L han*U hand*L hang*L hank*L hap*L haps*U har*L
harbo*L hard*L hardi*L hardin*U harg*U harl*U harlo*L haro*U harr*L harris*U harry*? hart$L hart*U harts$L has*L
hasb*U hasi*U hat*L hatf*U hath$L hats$L hau*L haup*U haus*U hav*L hava*U haw*L hawaii$U hawt*U hay*L hayd*U
hayed$L hayn*U hayw*U haywi*L haz*L hazl*U he$L he-*L he/*L hea*L heat*L heath$L heb*U hec*U heck*L hect*L hed*L
hee*L heep*U heft*L hege*L hegel*U hegi*U heid*U heig*L hein*U heino*L heir*L heis*U heist*L hel*U held*L heli*L
helio*U hell$L hell*U hell-*L helli*L hello*L helm*L helo*L help*L helt*L hem*L hemis*L hen$L hen-*L henc*L
hend*U henl*U henp*L henr*U hens$L hep$L hep*U hepa*L hept*L her$L her*U hera*U heral*L herb$L herbi*L herd*L
here*L heref*U herit*L hermit*L hern*L hero*L herod*U herp*L herri*L hers$L hers*U herse*L hes$L hes*U hesi*U
hesit*L hete*L heur*L hew*L hewl*U hex*L hey$L hey*U heyd*L hez*U hi$L hi-*L hia*U hiat*L hib*L hic*L hid$L
hidd*L hide*L hidi*L hie*L high*L highl*L highland$L highn*U hija*L hik*L hil*U hilari*L hill*L hillar*U
hillel*U hilt$L him$L him*U hims*L hin*U hind*L hinder*L hindi$U hindu*U hing*L hint*L hip*L hipp*L hippa*U
hippopo*L hir*L hira*U hiro*U his$L his*U hiss*L hist*L hit$L hit*U hit-*L hitc*L hith*L hits$L hitt*L hitting$L
hiv*L hiya$L hmm$L ho$L ho-*L hoa*L hob$L hobb*U hobbi*L hobbl*L hobby*L hobg*L hobn*L hobo*L hoc$L hoc*L hod$L
hoe*L hof*U hog$L hogg*L hogs$L hoh*U hoi*L hok*L hokk*U hoku*U hol*U hold*L hole*L holi*L holl*U holler*L
hollow*L holo*L hols$L holster*L holy$L hom*L hon*U honc*L hone*L honk*L hono*U honor*L honou*L hoo*L hoos*U
hoov*U hop$L hop-*L hope*L hopi$U hopi*L hopp*L hops*L hor*U hord*L hori*L horm*U hormo*L horn*L horo*L horr*L
hors*L hort*U horti*L hos*L hose$L hot*L hou*U houn*L hour*L hous*L houst*U hove*L how*L howa*U howe*U howev*L
howr*U hu*U hub*L hube*U huck$U huck*L huddl*L hue$L hued$L hues$L huff*L hug*L hugh*U hugo*U hugu*U huh$L hul*L
hum*L humb*U humbl*L humbu*L hume$U hume*L humv*U hun*U hunc*L hund*L hung*L hunga*U hunk*L hunt*L hunts$L hur*U
hurd$U hurd*L hurl*L hurr*L hurt*L hus*U husb*L hush*L husk*L hustl*L hut$L hutch$L huts$L hyac*L hyb*L hyde*U
hydr*L hye*L hyg*L hym*L hype$L hype*L hyphen*L hypno*L hypo*L hyst*L i$B i'*U i.*L iam*L ib*U ibis*L ibises*L
ibupr*L ic*L ica*U ice*L icelan*U id*L ida*U if*L ig*L igneous*L igni*L igno*L iguan*L ilan*L ilk*L ill*L illi*L
illin*U illum*L illus*L ima*L image*L imagi*L imb*L imit*L imma*L imme*L immig*L immin*L immo*L immu*L imp*L
impr*L impre*L impres*L impress*L impressi*L impression*L impressionism*U impressionist*L in*L inabi*L inac*L
inad*L inal*L inamor*L inan*L inap*L inar*L inas*L inat*L inau*L inc$U inc*L incal*L incan*L incapa*L incar*L
incauti*L inco*L incorp*L incorr*L inde*L indi*U indic*L indif*L indig*L indire*L indis*L indiv*L indo*U
indoct*L indol*L indom*L indoo*L indu*L industr*L inebr*L ined*L ineff*L inel*L inept*L inequ*L iner*L ines*L
inevi*L inex*L inf*L ing*L ingen*L inges*L ingleno*L inglor*L ingra*L ingre*L ingress*L ingrow*L inhab*L inhal*L
inher*L inhib*L inho*L inhum*L ini*L inocul*L inof*L inop*L inor*L ins*L inspect*L inspi*L instab*L instal*L
instan*L inste*L insti*L instru*L int*L inte*L intell*L inter*L intern*L interna*L interned*L internee*L inund*L
inur*L inure*L inva*L invari*L inve*L invers*L invert*L invi*L invo*L invul*L iodi*L ion$L ionis*L ioniz*L
ionosp*L ions*L iota*L iow*U ipecac*L ira*U iras*L irat*L ire$L ire*U irid*L iris*L irish*U irk*L iron*L irr*L
is$L is*U islam*U island*L isle*L isms*L iso*L isola*L issu*L ist*U isth*L it*L ital*U itali*U italic*L ith*U
ito$U ivie*L ivo*L ivy*L iz*U jab*L jac*U jack*L jackso*U jad*L jagg*L jagu*L jai*U jail*L jak*U jalo*L jam$L
jam*U jamb*L jamm*L jams*L jan*U jang*L jani*U janit*L janu*U jap*U jape*L jar$L jarg*L jarl*U jas*L jason$U
jata*U jau*L jav*U jave*L jaw*L jaxa*U jay$L jay*U jays$L jayw*L jaz*L je*U jea*L jean*U jeans*L jeer*L jej*L
jell*L jem*L jeo*L jer*U jerk*L jerr*U jerry$U jerry*L jers*L jes*U jest*L jet*L jetw*U jew*U jewel*L jib*L
jiff*L jig*L jiha*L jil*U jilt*L jim$U jin*L jina*U jinn$L jit*L jiv*L jiva*U jo*L joa*U joc*L joca*U joce*U
jod*U joe*U joh*U jol*U joll*L jolt*L jon*U jonq*L jopl*U jor*U jos*U josh$L jost*L jov*L jove$U joy*L joyc*U
joyn*U jr$U ju*L jua*U jub*U jubi*L jud*U judg*L judi*U judic*L judo*L jul*U jun*L june*U jung*U jungl*L juno$U
jup*U jur*U juri*L juro*L jury*L jut*L jutl*U kaa*U kafk*U kago*U kah*U kai*U kal*U kale$L kale*U kalei*L kama*U
kamc*U kamp*U kan*U kang*L kaoh*U kap*L kar*U kara*U karat*L karm*L kart$L kas*U kat*U katy$U kau*U kawa*U kay*U
kaya*L kaza*U ke*L keat*U kec*U kee*L keew*U kei*U kel*U kelp$L kem*U ken$L ken*U kenne*U kennel*L keo*U kepl*U
kept$L kerb*L kerc*L kern$U kern*L kerr*U ket*L kett*U kettl*L kev*U kewp*U key*L keyn*L keyne*U kha*U khak*L
khan$L khme*U kho*U khru*U khu*U khw*U khy*U kib*L kick*L kicka*U kid*L kidd$U kidd*L kie*U kiel$U kiga*U kiku*U
kil*L kila*U kili*U kilr*U kim*U kimo*L kin$L kind*L kinf*L king*L kings$L kink*L kios*L kiow*U kipl*U kipp*L
kir*U kis*L kisa*U kish*U kisl*U kit*L kita*U kiwa*U kiwi*L klan*U kle*U klep*L kli*U klo*U klut*L kma*U kn*L
kne*L knes*U kng*U kno*L knop*U knos*U knox*U knu*U knuc*L koal*L kob*U koch*U kod*U koe*U kohi*U koi*U koj*U
koly*U kom*U kon*U koo*U kook*L kor*U kos*U kosh*L kot*U kou*U kowl*U kowt*L kr$U kra*U kre*U kris*U kro*U
kron*L kru*U ks$L ksha*U ku*L kub*U kuh*U kui*U kul*U kun*U kuo*U kur*U kuri*L kus*U kutu*U kuw*U kuz*U kwa*U
kyl*U kyot*U kyrg*U kyus*U la*U lab*L laba*U labr*U lac*L lach*U lad*L lado*U lag*L lagoo*L lagr*U lai*L laiu*U
lak*U lake$L lam*L lama$L lama*U lan*U lanc*L lanca*U land*L lane*L lang*U langu*L lank*L lano*L lante*L lany*L
lap*L lapl*U lapp$U lapp*L lar*U larb*L larc*L lard*L larg*L lari*L lark*L larv*L lary*L las$U las*L lat*L
lati*U latit*L lato*U latvia*U lau*L laue*U laur*U laure*L lava$L lavat*L laven*L lavish*L law$L law-*L lawf*L
lawl*L lawm*L lawn*L laws$L lawy*L lax*L lay*L lay-*L laz*L laza*U le*U lea*L leah$U lear*U learn*L lec*L led$L
led*U ledg*L lee*L leed*U leeu*U left*L leg*L legh*U lei$L lei*U leis*L leit*L lemm*L lemon*L len*U lend*L
length*L leni*U lenie*L lens*L lent$L lent*U lenti*L leo*U leop*L leot*L lep*U lepe*L lepr*L les*U lesb*L lesi*L
less*L lest$L let$L letd*L letha*L lets$L lett*L letu*L leuk*L leve*L levi$U levi*L levy*L lewd*L lewi*U lexic*L
liab*L liai*L liar*L lib*L libb*U librar*L liby*U lic*L liche*L lid*L lie*L lieb*U liec*U lif*L lig*L lik*L
lil*U lilac*L lilt*L lily*L lim*L lima*U limo$L linc*L linco*U lind*U line*L ling*L lini*L link*L lins*L lint$L
linu*U lion*L lip$L lip-*L lipp*U lipr*L lips*L liqu*L lis*U lisl*L lisp*L list*L lit*L lith*L lithu*U liv*U
liva*L live*L liver$L living*L livings$L liza$U liza*L lla*L lo*U loa*L lob*L loba*U loc*L loch*U lod*L lodz*U
loft*L log*L loi*U loin*L loit*L loll*L lond*U lone*L long$L long-*L longe*L longh*L longi*L longs*L loo*L lop*L
loq*L lord$B lord*L lore$L lore*U lorr*U lorri*L lorry*L los$U los*L lot*L loth*U lou$U lou*L loui*U lour$L
lov*L low*L low-*L lox$L loy*U loyal*L loze*L ltd*U lu*U lub*U lube*L lubr*L luc*U luci*U lucid*L luck*L luckn*U
lucr*L lucre*U lud*U ludi*L ludo$L lug*L luge$L luke$U luke*L lull*L lum*L lun*L luna$U luna*L lupe*U lupi*L
lur*L lus*U lusc*L lush*L lust*L lute*L luth*U luxe*U luxu*L ly*L lyc*U lyce*L lyd*U lye$L lyl*U lymp*L lyn*U
lync*L lynx$L lynx-*L lyo*U lyr*L lyra$U lys*U ma$L ma'*L mab*U mac*U macar*L mace*L maced$L maced*U mach$U
mach*L machin*L mack$U macr*L mad*L mada*U madam*L made$L madg*U madi*U mado*U madr*U madra*L madu*U mae$U
mael*L maf*U mag*U maga*L mage*L magel*U magg*L magi$U magi*L magm*L magn*L magp*L mags$L mah*U maho*L mai*U
maid*L mail*L mailed$L maill*U maim$L main*L maine*U maiz*L maj*L maju*U mak*L maka*U mal*L mala*U malad*L
malar*L malc*U mald*U mali*U malic*L malig*L maling*L malo*U malr*U malt$L malt*U maltr*L malts$L mam$L mam*U
mama*L mamb*L mamm*L man$L man*U man-*L mana*U manac*L manage*L mand*L mande*U mane$L maneu*L mang*L manh*L
manhan*L mani$U mani*L manil*U manit*U mank*L manl*L mann$U mann*L mano*L manp*L mans*L mansf*U mant*L manu*L
many*L mao*U map*L mapu*U mar$L mar*U mara$U mara*L maraca$L marat$U marb*L marc*U march$B march*L mare*L marg*U
margin*L mari$U marig*L marin$U marin*L marital$L mark$L marke*L marki*L marks*L marm*L maro*U maroo*L marquet*U
marr*L mars$L mars*U marsh*L marsu*L mart$L mart*U marts$L marty*L marv*U marvel*L marz*L mas*L masa*U mase*U
mass$L mass-*L massacr*L massag*L masses$L massi*L mat*L math$L mathemati*L mati*U matin*L matl*U matt*L matth*U
mau*L maud$U maug*U maui$U maup*U maur*U maus*U mauso*L mav*U mave*L maw*L max$U max*L maxw*U may$B maya*U
mayb*L mayd*L mayh*L mayo*L mays*U maz*U maze*L mazu*L mba*U mbi*U me$L me.*L mea*L meado*L mech*L med*U meda*U
medal*L medd*L media*L medical*L medicat*L medici$U medici*L medie*L medio*L medit*U medita*L mediu*L medl*L
meek*L meet*L meg$L mega*L megs$L meh$L mei*U mej*U mek*U mel*U melanc*L meld*L mell*L melo*L melt*L mem*U
memb*L meme*L memo*L men$L mena*U menac*L menag*L menc*U mend$L mend*U mendi*L mends$L mene*U meni*L menk*U
menn*U menst*L ment*L menu$L menus$L meo*L mep*U mer*U merce*L mercedes$U merch*L merci*L mercia$U mercy$L
mere*L mered*U merg*L meri*L merm*L merr*L merry$B mes*L mesa$L meso*U mess*L messi*L messia*U met$L meta*L
mete*L method*L methodi*U methodical*L meti*L metr*L mett*U mettle$L meu*U mew*L mex*U mey*U mez*L mfu*U mi$L
mia$U miam*U miao*L mic$L mic*U mica$L mica*U mice$L micr*L mid$L mid-*L mid-c*L mid-su*U midd*L midg*L midn*L
midr*L mids*L midt*L midw*L midwe*U mien$L mif*L mig*U migh*L migr*L mike*L mil$L mil*U milc*L mild*L mile*L
milf$L mili*L milk*L mill*L milla*U mille*L miller$U mim*L mimi$U mimi*L min*L ming*U mingl*L mini*L minis*L
minist*L minister$B minister*L minn*L minne*U mino*U minor*L mins*U minst*L minu*U minue*L minus*L minut*L mio*U
mir*U mira*U mirac*L mirag*L mire*L mirr*L mirt*L mis*L misk*U miss$B miss*L missi*L missis*U misso*U mist*L
mister$U mit*U mite*L miti*L mito*L mitre*L mitt$L mitt*L mix$L mix*L mixt*U mixtu*L miz*L miza*U mka*L mne*L
mo*U moan*L moat$L mob$L mob*U mobb*L mobi*L mobs$L moc*L mod$L moda*L mode*L modi*L modig*U modu*L mog*L moga*U
moi$L moist*L mol*U mola*L mold$L mold*U molde*L moldi*L molds$L moldy$L mole*L moll*L molt*L moly*L mom$L mom*L
momb*U momm*? mona*U monar*L monas*L mond*U monet$U monet*L money*L mong*L mongol*U moni*L monk*L monm*U mono*L
monongahela$U monr*U mons$U mons*L mont*U month*L monu*L moo*L moog*U mop*L mor*U mora*L morav*U morb*L more$L
moreo*L morg*L morga*U morn$L morni*L moro$U moro*L moroc*U morp*L morse$U morse*L mort$U mort*L mos*U mosa*L
mose*L mosel*U moses*U mosh*L mosq*L moss*L most*L mot*L motr*U mott$U mott*L mou*L moun*L mount$L mounta*L
mov*L mow$L mow*L mowg*U mox*L mr*U mu$L mu-*L mua*U mub*U muc*L much$L mud$L mud*L muen*U muf*L mug$L mugg*L
mugs$L muh*U muir*U muk*L mula*L mulc*L mule*L muli*L mull$L mulls$L mult*U multi*L mum$L mum*L mumb*U mumbl*L
mumf*U mun*U munc*L mund*L muni*L munic*U munici*L mup*U mur*U mura*U mural*L murd*U murde*L murk*L murm*U
murmu*L mus*U muscl*L muscu*L muse*L mush*L musi*L musk*L musko*U muss*L musso*U must*L muta*L mute*L muti*L
mutt*L mutu*L muu*L muz*U muzz*L my$L mya*U myce*U myl*U myna*L myo*L myri*L myro*U mys*U myse*L myst$U myst*L
myt*L na*U naan*L nab$L nabb*L nabs*L nac*L nae$L naf*L nag$L nag*U nagg*L nags*L naia*L nail*L nair*U naive*L
nak*U nake*L namb*L name*L nami*L namibi*U nan*U nann*L nano*L nap*L naple*U napo*U naps$L nar*L narr*L narrat*L
nas*L nash*U nass*U nat*U nati*L natt*L natur*L nau*L naugh*L naur*U nav*L navaj*U naval$L nay*L ne'*L nea*U
near*L neat*L nebr*U nebul*L nec*L nee*L nef*L nefe*U neg*U negat*L negl*L negotia*L neh*U neigh*L neit*L nel*U
nem*L nemb*U neo$U neo*L neog*U neologi*L nep*U neph*L nepo*L ner*U nerd*L nerv*L nes*U nest*L nesto*U net*L
nether$L nether*U nets$L netz*U neu*L nev*U never*L new$B new*L newa*U newco*L newf*U newfa*L newm*U newp*U
newt$L nex*L nexi*U ni*U nib*L nibe*U nic*U nice*L nicen*U nich*L nichol*U nick*L nickl*U nie*U niec*L nif*L
nig*L nige*U nihi*L nil*L nile*U nim*U nimb*L nin*L nina$U ninth*L nip*L nit*L nita*U nix*L nixo*U no*L noa*U
nob*L nobe*U noes$L nok*U noli*L noma*L nomenclature*L nomi*L non$L non*L non-*L nonp*L nonr*L nons*L nont*L
nonu*L nonv*L noo*L noot*U nor$L nor'*L nor*U norm*L norma*U normal*L normat*L north$B north*L nose*L nosh*L
nosi*L nost*L nostril*L nosy*L not*L nott*U nou*L noua*U noum*U nov*U nova$L nove*U novel*L novi*L now$L now*L
nowa*L nowh*L noxi*L noy*U nt*L nu*L nub*L nubi*L nubia*U nuk*L nuku*U nun$L nunc*L nunn*L nuns$L nur*L nure*U
nyl*L nym*L o'*L oaf*L oak*L oakl*U oar*L oas*L oat*L oaten*L ob*L oba*U obe*L ober*U occ*L occasio*L occide*U
ocean*L oceanic*L octa*L octav*U octave*L octob*U octop*L ocu*L odd*L odio*L odo*L odys*? oedip*U oesop*L of*L
ogl*L ogr*L oh*L ohi*U oil*L oin*L ojib*U ok*U okay*L okra*L ol*U old*L old-*L oldst*L olea*L olfa*L oligar*L
om*U omb*L ome*L omi*L omni*L on*L ona*U one$L one*U one-*L oner*L ones*L oneti*L ono*U onom*L onto*L oo*L op*L
ophth*L oppon*L opport*L oppose*L opposi*L oppr*L or$L or*U orac*L oral*L oran*U orang*L orat*L orb-*L orbit*L
orc*L ord*L ordo*U org*L ori*U orient$B orient*L orienta*L oriental$B orif*L orig*L oriol*L orm*L orn*L oro*L
orph*U orpha*L ortho*L os*U osc*U oscil*L osmo*L osp*L ossi*L oste*L ostrac*L ostri*L other*L ottaw*U otte*L
ou*L ouag*U oui*U ova*L oven*L over*L ovu*L owe*L owen*U owing*L owl*L own*L ox-*L oxb*L oxen*L oxford$U oxid*L
oxy*L oyste*L ozark*U ozone*L p.*L pa*U pac*L pad$L padd*L padl*L padr*L pads*L pae*L pag*L paid*L pail*L pain*L
pained$L pair*L pais*L paj*L pal*L pale$L paleon*L palet*L palm*L palme*U pam*U pamp*L pan$L pan-*L pana*U
panac*L panc*L panda*L pande*L pane*L pang*L panh*L panic*L pann*L pano*L pans*L pant*L panta*U pap*L par*L
para*L parach*L parag*L paragu*U pari*L paris$U paris*L parm*U parn*U part*L parth*U pas$L pash*L pass*L passo*U
past*L pat$L pat*U patc*L pate*L patern*L path*L pati*L pato*L patr*L patri*L patric*U pats*L patte*L patty*L
pau*L paul*U pav*U pave*L pavi*L paw*L pay*L pe*U pe-*L pea$L pea-*L peac*L peaf*L peah*L peak*L peal*L pealed$L
pean*L pear$L pearl*L peas*L peat*L peb*L pec*L pech*U peco*U peda*L pedd*L pede*L pedi*L pedl*L pedo*L pee*L
peg*L pega*U pej*L pela*L peli*L pell*L pelt*L pelv*L pen*L penet*L penn*L penns*U pent*L pente*U peon*L peop*L
pep*L pepy*U per*L perce*L perch*L perco*L percu*L peri*L pericar*L perm*L perman*L permis*L permit*L perni*L
perox*L perr*U perse*U persec*L persever*L persis*L perso*L persp*L persu*L peru$U perus*L pes*L pesh*U pet*L
peter$U peter*L petr*L petra*U pew*L pey*L phal*L phant*L pharm*L phas*L phea*L phen*L pher*L phia*L phil*L
philan*L philip*U phill*U phis*L phl*L pho*L phobi*L phoenix*L photo*L photos*L photosta*U phra*L phre*L phys*L
pi*L pian*L piaz*L pic*L pica*L picas*U piccolo*L pict$U pict*L pie*L pied$L pier*L pierr*U pile*L pilf*L pilg*L
pili*L pill*L pilo*L pin*L pind*U pis$L pis*U piss*L pist*L pit*L pitta*L pitte*L pizz*L plac*L plag*L plai*L
plan*L planc*U plaq*L plas*L plate*L platf*L plati*L platoo*L platter*L plaus*L play*L plaz*L ple*L plei*U
plex*L plexi*U plia*L plie*L plig*L plo*L plu*L pluto$U pluto*L ply*L plym*U pne*L po$U po-*L poa*L pock*L pod*L
podg*U podu*U poem*L poes*L poet*L pogr*L poi$L poig*L poin*L poise*L poiso*L pok*L pol*L pola*U polar$L polar*U
polari*L pole$B pole*L poli*L polite*L politic*L polka*L poll$L poll*U polle*L polli*L polls*L pollut*L pom$L
pom-*L poma*L pome*L pomer*U pomm*L pomp*L pompe*U pon*L ponch*L pontif*L ponto*L poo*L poon*U pop$L pop-*L
popc*L pope*L popg*L popi*L popl*L popp*L pops$L popul*L por*L port*L portliest*L ports$L portug*U pos*L pot*L
poten*L poto*U pots$L pouch*L pouf*L poul*L poun*L pour*L pout*L pov*L pow$L powder*L power*L poww*L pox*L pra*U
practi*L pragma*L pragu*U prair*L prais*L pral*L pram*L pran*L prat*L prawn*L pray*L pre*L pre-*L preac*L
pream*L prefa*L prefe*L prefi*L prema*L preme*L premi*L premo*L pres*L presby*U presl*U pret*L preto*U preva*L
preven*L previ*L pric*L prid*L prie*L prig*L prim*L prime$B prime*L prince*L princi*L print*L prio*L pris*L
prit*L priv*L priz*L pro$L pro*U pro-*L proa*L prob*L proce*L procl*L procr*L procru*U procur*L prod*L prof$U
prof*L proge*L progno*L program*L progre*L prohibi*L project*L prol*L prom*L promen*L pron*L proof*L prop*L
pror*L pros*L prot*L protagonist*L protect*L protein$L protest*L protestant*U proud*L prova*L prove*L proven$L
provid*L provin*L provis*L provo*L prow*L prox*L pru*U prud*L prun*L prur*L pry*L ps*L psalm*L ptar*L pte*L
pto*L ptole*U pu$U pub*L puck*L pud*L puff*L pug$L pug-*L pugi*L pugn*L puk*L pulc*L pull*L pullm*U pulm*L
pulp*L puls*L pulver*L pum*L pun$L punc*L pund*L pung*L punie*L punish*L punk*L punn*L puns*L punt*L puny$L
pup*L pur*L pura*U purchas*L purif*L puris*L purit*L purpl*L purpo*L pus*L pusa*U puse*U put*L putn*U puzzl*L
pwn*L pye-*L pyja*L pylo*L pyor*L pyr*L pyre$L pyre*U pyres$L pyrr*U pyth*U pytho*L pyx$L pyxe*L pzaz*L qata*U
qua*L quaa*U quaki*L qual*L qualif*L qualit*L quatr*L que*U quea*L quee*L quel*L quenc*L quer*L ques*L queu*L
qui*L quint*L quirk*L quixoti*L quor*L quot*L qwe*L ra*L rabb*L rabi*L rac*L rach*U rall*L ram$L rama*U ramb*L
ramif*L ramm*L ramp*L ramr*L ramsha*L ran*L rando*L rasc*L rash*L rasp*L rast*L rasta*U rat$L rat-*L ratche*L
rate*L rath*L rati*L rats*L ratt*L ray$L ray*U rayo*L rays*L re*L rea*L reach*L react*L reag*L reaga*U real*L
realty*L reaso*L reass*L reb*L rebe*U rebel*L rec*L recidi*L recip*L recit*L reckl*L recko*L recla*L recli*L
reclu*L red$L red-*L redb*L redc*L redd*L rede*L redh*L redi*L redn*L redo*L redr*L redski*L redu*L redw*L ref*L
refra*L refre*L refri*L rega*L rege*L regi*L regin*U regr*L regu*L regula*L rehab*L rehas*L rehe*L rehi*L reig*L
reim*L rein*L reinh*U reis*L reit*L rela*L relate*L relati*L rele*L reli*L reloa*L reloc*L relu*L rely*L rema*L
remed*L remem*L remi*L remind*L remini*L remn*L remo*L remun*L ren*L renam*L renasc*L reneg*L renew*L renou*L
renova*L renow*L rep*L repea*L repel*L repen*L reper*L repet*L reque*L requi*L res*L resch*L resci*L rescu*L
ret*L reta*L retail*L retain*L retic*L retin*L retir*L reun*L reup*L reus*L rev*L reval*L revam*L revie*L
revil*L revis*L revit*L reviv*L rewa*L rewi*L rewo*L rewr*L rex$U rey*U rh-*L rha*L rheo*L rhet*L rheu*L rhin*L
rhine$U rhines*L rhiz*L rho*U rhom*L rhu*L rhy*L ri*L ric*L rica*U rich$L rich*U riche*L richl*L richn*L
ricket*L rickshaw*L rie*U rig*L riga$U rige*U rile$L rili*L rill*L riot*L rip$L ripe*L ripo*L ripp*L rips*L
rit*L rita*U riv*L rivi*U riyal*L riz*U ro*U roa*L rob$L robb*L robbing*L robe$L robe*U robed*L robo*L robs$L
robu*L roch*U rock*L rockfa*L roco*L rod$L rod*U rod-*L rode*L rods*L roe*L rogu*L roi*L rol*U role*L roll*L
rolle*L rollers*L roly*L rom*U roma*L roman*U romanc*L romant*L romp*L roo*L roos*L roose*U rop*L ros*U rose$L
rose-*L roseb*L rosemary*L rosew*L rosi*L roste*L rostru*L rosy*L rot*L roth*U rotted*L rotten*L rotting*L rou*L
rov*L rove$L row*L rowel*L rowlo*L roya*L ru*L rub*L rubella*L rubie*L rud*L rudo*U rudy*U ruff*L ruh*U ruin*L
run*L runy*U rupt*L rus*L rusk$L russ*U rut*L rutaba*L ruth*U ruthl*L rwa*U rye*L s-*L saa*U sab*L sabb*U sabi*U
sac*L saca*U sad*L sada*U sadde*L saddl*L sade$U sade*L safar*L safe*L saff*L sag*L sagi*U sah*U sahi*L said$L
sail*L sain*L sait*L sak*U sake*L saki*L sal*U sala*L salad$L sale$L sale*U salea*L sales*L sali*U salie*L
saliv*L sall*L salm*L salo*L salsa*L salt*L salu*L salv*L salva*U salvag*L salvat*L sam*U samba*L same*L samp*L
san*U sana*L sanct*L sand*L sandie*L sandr*U sane*L sang$L sani*L sank$L sans$L sanse*L sap*L sapp*L sapphi*L
sappo*U sar*U sarc*L sard*L sardine*L sari*L sark*L saro*L sars*L sas*U sash*L sass$L sassi*L sassy*L sat*L
sata*L satan$U satanic*L sato*U satur*U satura*L sau*U sauc*L saue*L sauna*L saunt*L sausa*L savag*L save*L
savi*L savo*U savoi*L savor*L savou*L savv*L saw*L sax*L saxo*L saxon*U say*L saye*U sca*L scan*L scand*U
scandal*L scen*L scep*L sch*U scha*L sche*U schedu*L schem*L scherz*L schi*U schism*L schiz*L schle*L schm*L
schnau*L scho*U schol*L schoo*L sci*L scip*U scl*L sco*L scor*L scorp*U scot*U scotch$L scr*L scu*L scythe*L
se*U sea$L sea-*L seab*L seaborn*L seac*L seaf*L seah*L seal*L seam*L seap*L sear*L seas*L seat*L seatt*U seaw*L
seb*L sec*L second*L seda*L sede*U sedentary*L sedg*L sedi*L sedu*L see*L seeg*U segm*L segr*L segu*L sei*U
seis*L seiz*L sel*U seld*L selec*L self*L sell*L selt*L selv*L sem*L seman*L semap*L semi*L semina*L semire*L
semitr*L semt*U sen*U sena*L send*L sendai*U seni*L sens*L sent*L sepa*L sepi*L seps*L sept*L septe*U septet*L
septum$L sepu*L seque*L sequi*L ser*L serb*U sergea*L serpent*L serr*L serrat*L ses*L set$L set*U set-*L setb*L
sets*L sett*L setu*L sev*U seve*L sew*L sewag*L sex*L sext*L sextant*L sh$L sha*L shak*L shake*L shakes$L
shakes*U shan*U shant*L shar*U shard$L share*L shari$U shari*L shark*L sharp*L shas*U shau*U shave*L shaw*U
shawl*L she$L she*U she-*L shea$U shea*L shed*L shee*L sheen$L sheik*L shek*L shelf*L shell*L shelt*L shelv*L
sheph*L sher*U sherb*L sherif*L sherr*L sherries*L shes*L shh*L shi'*U shia*L shib*L shie*L shif*L shim*L shin*L
shint*U ship*L shir*L shira*U shirl*U shit*L shive*L sho*L shos*U shra*L shre*U shred*L shrew*L shri*L shrin*L
shrine$L shrou*L shru*L sht*L shuc*L shud*L shuf*L shun*L shus*L shut*L shy*L shyl*U si*U sib*L sibe*U sic*L
sici*U sid*U side*L sidi*L sidl*L sie*L siege*L siem*U sierra$L sif*L sig*U sigh*L sigma*L sign*L silen*L silh*L
sili*L silk*L sill*L silo*L silt*L silver*L sim$L simi*L simme*L simon$U simp*L simu*L sin$L sin*U since*L
sine*L sinf*L sing*L singa*U sini*L sink*L sinn*L sino*L sins*L sinu*L sip*L sir*L sirin*L sis*L siste*L sisy*U
sit$L sit*L sit-*L six$L six-*L sixe*L sixf*L sixp*L sixt*L sixty$L sixty-*L siz*L ska*L ske*L ski*L skirm*L
skirt*L sku*L sky$L sky*L skye$U skyli*L sla*L slav*U slave*L slavi*L slavic$U sle*L sleek*L sleep*L sleet*L
sleev*L slic*L slid*L slie*L slig*L slim*L slin*L slip*L slit*L sliv*L slo*L sloa*U slov*U sloven*U slovenl*L
slu*L sly*L sm*L smac*L smal*L smar*L smas*L smat*L smea*L smel*L smi*L smit*L smith*? smoc*L smog*L smok*L
smol*U smold*L smoo*L smot*L smou*L sn*U snac*L snaf*L snag*L snai*L snak*L snap*L snar*L snat*L snaz*L sneak*L
snee*L snic*L snide*L snif*L snip*L snit*L sniv*L sno*L snu*L so$L so*U so-*L soak*L soap*L soar*L sob*L soc*U
socc*L socia*L socie*L socio*L sock*L sod*L sodde*L soddi*L sofa*L soft*L sogg*L soi*L sojo*L sol*L solo$L
soloi*L solz*U som*U somb*L some*L somn*L son$L son*U son-*L sona*L song*L soni*L sonn*L sono*L sons*L soo*L
sop$L sophi*U sophis*L sophom*L sopo*L sopp*L sopr*L sops$L sor*L sot$L sots*L sott*L sou*L souse*L south$B
south*L southa*U sove*L sow*L sowed*L soy*L soyu*U soz*L sp*L spa$L spa*U space*L spaci*L spad*L spag*L spak*L
spam*L span*L spani*U spanie*L spar*L sparta*U spas*L spat*L spaw*L spay*L speak*L spear*L spec*L sped*L speec*L
speed*L spel*L spen*U spend*L spent*L sperm*L spew*L spi*L spin$L spina*L spindl*L spine*L spinn*L spins*L
spiny*L spira*L spire*L spiri*L spit*L spits$L spo*L spoc*U spoke*L spot$L spot*L spr*L spri*L spu*L sputt*L
squ*L squa*L squand*L srir*L ssh*L st$U st*L stab*L stack*L stad*L staff*L stag*L staid*L stain*L stair*L stak*L
stal*L stalin*U stami*L stamm*L stamp*L stan*U stanc*L stand*L standin*L stank*L stanza*L stap*L star*L stas*L
stat*L staun*L stav*L stay*L ste*U stead*L steak*L steal*L steam*L stee*L stellar$L stem*L stenc*L steno*L
stent*L step*L steph*U ster*L stet*L stew*L stick*L stiff*L stifl*L stigm*L stil*L stilte*L stimu*L sting*L
stink*L stint*L stip*L stir*L stirli*U stitc*L sto*L stoc*L stock*L stockholder*L stockta*L stole*L stoli*L
ston*L stone*L stone-*L stoneh*U str*L stra*U strad*L stradi*U straf*L strag*L strai*L stran*L strap*L strat*L
straw*L stray*L stri*L string*L stu*U stub*L stuc*L stud*L stuff*L stul*L stum*L stun*L stup*L stur*L stutt*L
sty$L sty*U styl*L stym*L styp*L su*U suav*L sub*L succe*L succi*L succo*L succu*L such*L suck*L suct*L sud*U
sudd*L suds*L sue$L sued*L sues*L suet$L suf*L sufi*U sugar*L suggest*L suic*L suing*L suit*L sul*U sulf*L
sulk*L sulle*L sulph*L sult*L sum$L sum*U sum-*L summ*L sumo$L sump*L sums*L sun$L sun*L sun-*L sunb*L sunbea*L
sund*L sunda*U sundae*L sunl*L sunn*L sunni$U sunni*L sunny$L sunr*L suns*L sunt*L sunu*L sup*L supp*L support*L
suppos*L sur*U surc*L sure*L surf*L surge*L surgi*L surl*L surm*L surn*L surpa*L surpl*L surpris*L surr*L surt*L
surv*L sus*U susce*L sush*L suspec*L suspen*L suspic*L sust*L sut*L sve*U svel*L swa*L swah*U swam$L swamp*L
swan$L swan-*L swank*L swazi*U swear*L sweat*L swed*U sweep*L sweet*L swel*L swep*L swerv*L swi*L swish*L
swiss*U switch*L switz*U swo*L swu*L syb*L syc*L sydne*U syl*L syll*L sylv*U sym*L symb*L symp*L syn*L syng*U
syp*L syr*L syra*U syri*U syrin*L syst*L t-*U tab*L taba*U tabr*U tac*L taco$L tad*L tadz*U tae*U taff*L tag*L
taga*U tago*U tah*U tai*U tail*L taint*L tak*U take*L taki*L tal*L talb*U talis*L talm*U tam*L tame*L tamer$L
tami*U tamin*L tamm*U tampe*L tamw*U tan$L tan*U tand*L tange*L tangi*L tangl*L tango*L tank*L tann*L tans*L
tant*L tao*U tap*L tar*L tara*U tarant*L tarif*L tark*U tarz*U tas*L tash*U tasm*U tassel*L tat$L tat*U tatt*L
tau*L taur*U tav*L taw*L tawni*L tawny*L tax*L tax-*L tayl*U te*U tea$L tea-*L teac*L teak*L teal*L team*L
teap*L tear*L teas*L teat*L tec*L tecu*U tedd*? tedi*L tee*L tele*L telem*L telema*U tell*L tem*L temp*L tempe$U
tempe*L ten*L tenn*U tenni*L tep*L teq*L tera*L tere*U term*L terr$U terr*L terrestrial*L ters*L tes*U test*L
tet$U tet*L teto*U tex*L texa*U th$U tha*U than$L than*U thank*L thanks*? that*L thaw*L the$L the*U theat*L
thee*L thef*L thei*L them*L themi*U then*L theol*L theor*L therap*L there*L therm*L thes*U thesa*L these$L
thesi*L thet*L they*L thi*L thimbl*L tho$L tho*U thon*L thor*U thorn*L thoroug*L thos*L thou*L thr*L thra*L
thrac*U thu*U thud*L thug*L thum*L thunder*L thus*L thw*L thy*L ti*L tia*U tiar*L tib*L tibe*U tic*L tico*U
tige*L tigh*L tij*U til*L tils*U tim*U timbe*L time*L timi*L timp*L tip$L tip-*L tipp*L tipped$L tips*L tipt*L
tira*L tire*L tiri*L tis*U tiss*L tit*L tita*U titil*L tito$U titu*U to$L to-*L to/*L toa*L tob*U tobac*L tobo*L
toc*L toca*U tocq*U toda*L todd$U todd*L toe*L tof*L tog*L togo$U toi*L tok*U toke*L toky*U tol*U told*L tole*U
toler*L toll*L tom*L tomm*U toms*U ton*L tong*L tonga*U tonya$U too$L too-*L took$L tool*L toot*L top*L tope*U
toq*L tor$L tor*U torc*L tore*L torm*L torn*L torp*L torque$L torrid$L tors*L tort*L tortoi*L toru*L tos*U
toss*L tot*L toto$U tou*L toul*U tow*L tox*L toy*L toyo*U tra-*L trac*L tracin*L trad*L traffi*L trag*L trai*L
tram*L tranc*L tranquil*L trans*L transyl*U trap*L trash*L trauma*L trave*L trawl*L tray*L tre*L treble*L
trench*L trend*L trev*U tri-*L trial*L triang*L trib*L tric*L trid*L trie*L tries$L trif*L trig*L trik*L tril*L
trim*L trimu*U trin*L trinity*L trio*L trip*L tripi*U trite*L triu*L triv*L trod*L trog*L troj*U troll*L
trollop$L trom*L troop*L trop*L trot$L trott*L trou*L trowel*L tru*L trud*U trudg*L truj*U trum*U trump*L try*L
ts$L tsa*L tsi*U tsu*L tu*U tub*L tubm*U tuc*U tuck*L tuf*L tug*L tui*L tul*U tuli*L tum*L tums*U tun*L tung*U
tuni*L tunis*U turb*L turd*L ture*L turf*L turgi*L turi*U turk*U turkeys$L turm*L turn*L turpe*L turq*L turr*L
turt*L tus*L tusc*U tut$U tut*L tuta*U tuts*U tux*L tv-*L twa*L twe*L twice*L twidd*L twig*L twil*L twin*L
twinkl*L twirl*L twist*L twit*L two*L ty*U tyco*L tyi*L tyk*L tym*L typ*L tyr*L tyro$L u-*U ubiq*L udde*L uga*U
ugh*L ugli*L ugly*L uh*L ukra*U ukule*L ulc*L uln*L ult*L ulu*L uly*U um*L umbe*L umbi*L umbre*L un*L una*L
une*L unemo*L unempl*L unfa*L unfe*L unfi*L unfl*L unfo*L unfr*L unfu*L ung*L ungai*L unic*L unicor*L unid*L
unif*L unila*L unim*L unin*L unio*L uniq*L unis*L unit*L unita*U unite$L unite*? unites*L univers*L unix*U
unke*L unki*L unkn*L unl*L unn*L uns*L up*L upa*U upd*L updi*U ur*U urban*L urc*L urea*L uret*L urg*L uri*U
uric*L urin*L urn*L uro*L us*L ust*U utah*U uten*L uter*L uti*L utmo*L utter*L uvu*L uzb*U vac*L vag*L vai*L
val*U valet*L vali*L vall*L valo*L valu*L valv*L vam*L van*L vanc*U vand*U vanda*L vanu*U vap*L vari*L varn*L
vars*L vary*L vase$L vast*L vat*L vati*U vau*L vaub*U vaug*U ve*U veal*L vect*L vee*L veg$L vege*L vegg*L veh*L
vei*L velc*U velo*L velv*L ven*L vene*U venee*L vener*L veni*L venic*U venu*L venus*U vera$U vera*L verb*L
verdi$U verdi*L verg*L veri*L verm*U vermi*L vern*U verna*L vero*U vers*L vert*L verv*L very*L vesi*L vess*L
vest*L vesta$U vet*L vex*L vi*U via$L viab*L viad*L vial*L vian*L vib*L vic*U vica*L vice*L vici*L victi*L
vide*L vie*L vien*U viet*U vig*L vil*U vile*L vili*L villa*L vim*L vin*L vinc*U vio*L vipe*L vir*L virg*L
virgin$L virgo*U vis*L vish*U visib*L visio*L visit*L vista*L vita*L viti*L vitr*L vitu*L viva$L vivac*L vivi*L
vix*L viz*L vla*U vo*L vol*U vol.*L vola*L volca*L vole$L voli*L voll*L volt*L voltag*L volu*L von*? vora*L
vort*L vul*L vuv*L vyi*L wa*U wack*L wad*L waf*L wag*L wagn*U waif*L wail*L wain*L wais*L wait*L waiv*L wake*L
waki*L wal*U wale$L wales*U wali*L walk$L walk-*L walke*L walki*L walko*L walks$L wall*L waln*L walr*L walt*U
waltz*L wam*L wan$L wand$L wander*L wane*L wani*L wank$L wann*L want*L wap*L war*L warhe*L wars*L warsa*U warw*U
was$L wash*L washing$L wasp*L wast*L wat$B wat*U watc*L water*L watt*L wav*L wax*L way*L wayn*U waz*L we$L we'*L
wea*L web$L web-*L webb$U webb*L webc*L webe*U webi*L webm*L webs$L wed*L wedge*L wedn*U wee*L wef*L wehr*U
wei*U weig*L weir*L wel*L wels*U wen*L wend$L wept*L were*L wes*U west$L west*U west-*L wester*L westw*L wet*L
wha*L whe*L whi*L whig*U whit$L whit*U white*L whiteh*U whiti*L whitt*L who*L whu*L why*L wic*U wick*L wid*L
wide$L wide*L wie*U wiel*L wien*L wife*L wig*L wign*U wik*L wiki$L wiki*U wil*U wild*L wilde$U wilde*L wile$L
wilf*U wilfu*L wili*L will*L willa*U willi*L willia*U wilt*L wily*L wimp*L win$L winc*L winch*L winches$L wind*L
wine*L wines$L wing*L wink*L winn*L winnin*L wino*L wins$L winso*L wint*L wipe*L wipi*L wire*L wiri*L wiry*L
wis*L wisc*U wit*L witti*L witty*L witw*U wive*L wiz*L woa*L wobb*L woe*L wog*L wok*L wol*U wold$L wolf$L
wolf-*L wolv*L wom*L won*L wong*U woo*L wool$L woole*L wooll*L woos$L woot*U wop*L wor*L worc*U word$L word*L
words$L wot*L wota*U wou*L wove*L wow*L wra*L wre*L wri*L wroc*U wron*L wrot*L wrou*L wru*L wry*L wu*U wun*L
wus*L wy*U x-g*U x-r*? xe*L xi*U y-*U ya*U yach*L yak*L yaki*U yaku*U yam*L yama*U yamo*U yan*? yang*U yank*L
yanke*U yap*L yar*L yaro*U yas*L yaw*L ye*L yea*L yeager*U year'*U year*L yeat*U yek*U yel*L yelt*U yem*U yen$L
yer$L yer*U yev*U yi*L yid$L yid*U yin$L yo-*L yob$L yodel*L yog*L yoke*L yoko*U yolk$L yon$L yond*L yor*U yos*U
you*L yow*L yp*U yuc*L yuca*U yug*U yuk*L yuko*U yum$L yumm*L yup*L za*U zani*L zapo*U zeal$L zeb*L zen*U zeni*L
zer*L zes*L zi*L zie*U zim*U zio*U zo*L zol*U zor*U zuc*L zuri*U zy*L
)";
// clang-format on

} // namespace

// Makes the array visible to other files without telling them its length. With constinit the span
// is set at compile time, so it can be used while other static objects are still being
// initialised. DecideInitialCase searches it by halves, so a new word must be in lower case and go
// to its place in ascending order; the apostrophe sorts before the letters, which puts «can't»
// between «can» and «cannot». A word in the wrong place may be missed and may also hide its
// neighbours from the search.
constinit const std::span<const std::u16string_view> CasingFunctionWords = functionWords;

// Cuts the rule text at blanks and line breaks. The views point into the literal, which lasts as
// long as the program, so they stay valid after the vector is gone and no characters are copied.
// Each call cuts the text anew; DefaultCasingTrie calls it once and keeps the trie. The rules are
// not checked here: whatever stands between two separators becomes an entry, and its path, «$» or
// «*», and class letter are left for AddRule to read.
std::vector<std::u16string_view> CasingRuleTable()
{
    // A set of two characters, not a sequence. A tab is not in it, so rules set apart by a tab
    // would come out as one entry.
    constexpr std::u16string_view separators = u" \n";
    std::vector<std::u16string_view> table;
    // Begins at the first character that is no separator, which passes over the line break that
    // opens the raw literal. The text starts with a line break and «a$L», so start is 1, end 4,
    // the entry has 3 characters, and the next start is 5. The loop has no step of its own, as the
    // last line of the body moves start; a text of separators alone would give an empty table.
    for (std::size_t start = rules.find_first_not_of(separators); start != rules.npos;) {
        // The index behind the rule. The literal ends with a line break, so the last rule finds
        // its end there; if a rule reached the end of the text, this would be npos, and the steps
        // below would still work: substr cuts the length to what is left, and the next search
        // finds nothing and ends the loop.
        const std::size_t end = rules.find_first_of(separators, start);
        table.push_back(rules.substr(start, end - start));
        // Searching for the next character that is no separator, instead of adding 1 to end, takes
        // a run of blanks and line breaks in one step, so wrapped lines or double blanks do not
        // produce empty entries. Behind the last rule it answers npos, which ends the loop.
        start = rules.find_first_not_of(separators, end);
    }
    // The entries keep the order of the text, so the ascending order promised in the header rests
    // on the literal alone.
    return table;
}

} // namespace mvtm
