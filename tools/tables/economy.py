#!/usr/bin/env python3
"""Plays the economy and prints what people own who play 15, 45 and 120 minutes a day and buy nothing, then what pocket money adds.

economy.py [DAYS]          default: 60. The table follows one player, the lines below it sum up twenty.
economy.py diary DAY       a month from that day on, counted from 1970: what somebody did, and what it brought.
                           tests/game/events/month_test.cpp asks the game itself what it pays for the same.

The store charges nobody: its prices are paid from pocket money, half a dollar a day. It may shorten the way to a goal by
a fifth, no more. Prices and rewards come from the game's tables. Adverts, swaps and Saffi's letters are left out, so
real players do a little better.
"""
import pathlib, random, sys
from collections import Counter, defaultdict
from functools import cache
from itertools import accumulate
from statistics import mean, median

TABLES = pathlib.Path(__file__).resolve().parents[2] / 'assets/CSV'
GEMS, DUST, EXP, LAURELS, SAND, MEDALS, WICKS = 0, 1, 2, 4, 13, 15, 17
NAMES = {GEMS: 'Gems', DUST: 'Glowdust', SAND: 'Rune Sand'}
KEYS = {5: ('spell', 0), 6: ('spell', 1), 11: ('rune', 0), 12: ('rune', 1)}
BATTLE = 5.5                                            # minutes, with the way there and back
SPELLS_OPEN, RUNES_OPEN, CUP_OPENS, DEFENSE_OPENS = 5, 7, 10, 13        # stages won
TEA, QUILT, EVENINGS, WHEEL, LAMPS, MORNING = 2, 3, 6, 7, 31, 32       # events of the calendar
SHARES = {'ArcherKill': 0.25, 'MagicKill': 0.25, 'GolemKill': 0.3, 'BarrackKill': 0.1}      # of the first world's kills
STAGES = [(number // 20 * 10000 + number % 20 * 100 + mode) for mode in (0, 1) for number in range(40)]


def value(text):
    try:
        return float(text) if '.' in text else int(text)
    except ValueError:
        return text


def load(name):
    """A table's sections as lists of rows. An empty cell repeats the one above."""
    table, section, head = defaultdict(list), '', None
    for line in (TABLES / (name + '.csv')).read_text().splitlines():
        if line.startswith('['):
            section, head = line[1:-1], None
        elif not head:
            head, row = line.split(','), {}
        else:
            row = {**row, **{key: value(cell) for key, cell in zip(head, line.split(',')) if cell}}
            table[section].append(row)
    return table


def first(name):
    """The rows of a table's first section."""
    return next(iter(load(name).values()))


def rows(name, *keys):
    """The same, grouped by some columns."""
    groups = defaultdict(list)
    for row in first(name):
        groups[tuple(row[key] for key in keys) if len(keys) > 1 else row[keys[0]]].append(row)
    return groups


def column(name, key, value):
    return {key: group[0][value] for key, group in rows(name, key).items()}


@cache
def of_season(event, name, today, *keys):
    """A table of an event, as it stands in the season of that day."""
    row = CALENDAR[event]
    season = (today - row['first_day']) // row['every_days'] + 1 - row['seasons_before']
    own = f"Server/{name}-{season % row['sets']}"
    name = own if (TABLES / (own + '.csv')).exists() else 'Server/' + name
    return rows(name, *keys) if keys else first(name)


REWARDS = rows('MapCampaigns/Rewards', 'key', 'star')
HERO_PRICE = column('Units/HeroCollection', 'hero_id', 'value')
HERO_STAGE = column('Units/HeroUnlockConditionData', 'hero_id', 'unlock_stage')
HERO_EXP = list(column('Units/HeroData1001', 'level', 'max_exp').values())
MORNINGS = rows('DailyCheckin/DailyCheckinDatabase', 'day')
TO_DO = rows('Quest/DailyQuestDataBase', 'quest_id')
CHESTS = rows('Quest/AchievementDailyQuest', 'point_require')
SCRAPBOOK = rows('Quest/AchievementDataBase', 'target_type', 'victim', 'quest_id')
DEFENSE = rows('HeroDefendMode/DefendModeReward', 'wave')
CUP = rows('Tournament/TournamentReward', 'rank')
CALENDAR = {row['event_type']: row for row in first('Server/calendar')}
CASIMIR = first('GameOpsEvent/NewHeroEventQuestDataBase')
SCHOOL_MORNINGS = rows('GameOpsEvent/HeroAcademyCheckIn', 'number_require')
SCHOOL_LESSONS = rows('GameOpsEvent/HeroChallengeDayQuest', 'day')
SCHOOL_ROAD = list(rows('GameOpsEvent/GloryRoad/GloryRoadDatabase', 'point').items())
WAVES = {stage: load(f'MapCampaigns/Map_{stage // 10000}_{stage % 10000 // 100}_0')['wave_infos'] for stage in STAGES}
LESSONS = [sorted(int(price) for row in first('UpgradeTowerSystem/TowerUpgradeData') if row['currency_type'] == stars
                  for price in row['currency_quantity'].split('~')) for stars in (8, 9)]
MILK = load('Shops/SubscriptionMonthlyCustomRewardData')['rewards'][:3]
MILK_PACK = load('Shops/SubscriptionMonthlyInstantRewardData')['shop_item_data']
MILK_DAYS = load('Shops/SubscriptionSlotCustomRewardData')['slot'][1]['pack_time'] // 86400
HERO_PACKS = {row['id']: row['price'] for row in load('Shops/ShopHeroData')['shop_item_datas']}
GEM_PACKS = [row for row in load('Shops/ShopGemData')['shop_item_datas'] if row['price']]
POCKET_MONEY, PURSE = 0.5, 20                           # dollars a day, and at most
SPELLS = rows('Inventory/SpellDataBases', 'id')
COPIES = column('Gacha/GachaSpellCopyRate', 'id_spell', 'rate')
RUNE_PRICE = rows('Inventory/RuneEnhanceDatabase', 'rarity')
GRIND = column('Inventory/RuneDismantleDatabase', 'rarity_id', 'exp_value')
# Runes and spells share their odds.
RATES = [[row['rate'] for row in load('Gacha/GachaSpell' + chest)['gacha_spell_rate_datas']] for chest in ('Normal', 'Premium')]
GOLDEN_PRICE = column('Gacha/GachaSpellPremium', 'id', 'cost_exchange')[0]
CUP_RUNE = next(item['price'] for item in load('Shops/ShopTournamentData')['items'] if item['item_type'] == 1)
LAMP_PRICES = column('Shops/ShopDFSPData', 'defensive_point_id', 'price')
ENERGY = load('Stamina/StaminaData')['data_config'][0]


def needed_levels():
    """Mean hero level that a stage asks for: a quarter of what first wins have paid so far; at Midnight 11 to 21."""
    levels, income = {}, 0
    for number, stage in enumerate(STAGES[:40]):
        level, left = 1, income / 4
        while left >= HERO_EXP[level]:
            left -= HERO_EXP[level]
            level += 1
        levels[stage], levels[stage + 1] = level, 11 + number / 4
        income += sum(reward['number'] for star in range(4) for reward in REWARDS[stage, star]
                      if reward['type'] == 0 and reward['id'] in (DUST, EXP))
    return levels


NEEDED = needed_levels()


class Player:
    def __init__(self, minutes, buys, seed, today=None):
        self.minutes, self.buys, self.random = minutes, buys, random.Random(seed)
        self.today = self.random.randrange(56) if today is None else today      # by the calendar
        self.diary = []
        self.purse, self.milk = 0, 0                    # dollars; days that it still comes
        self.day, self.time, self.lamp, self.road = 0, 0, 0, 0
        self.money, self.earned, self.done, self.claimed, self.scraps = (Counter() for _ in range(5))
        self.heroes = {1001: [1, 0]}                    # level, experience
        self.stars = {}                                 # by stage
        self.runes = []                                 # rarity, level, kind
        self.spells = {}                                # level, copies
        self.defended = {8001}                          # lamps for Keep the Lamp On
        self.steps = defaultdict(Counter)               # by day: what went forward
        self.spent = defaultdict(set)                   # by money: the days
        self.goals = {}                                 # day of reaching each

    def gain(self, rewards):
        for reward in rewards:
            kind, what, number, item = (reward[key] for key in ('type', 'id', 'number', 'item_type'))
            if kind in (0, 'Money'):
                self.money[what] += number
                self.earned[what] += number
            elif kind in (3, 'Hero'):
                self.join(what)
            elif kind in (2, 'Inventory') and item == 2:
                self.scraps[what] += number
            elif kind in (2, 'Inventory'):
                for _ in range(number):
                    self.draw('rune' if item < 8 else 'spell', what % 100 if item == 1 else (item - 3) % 6)

    def step(self, what):
        self.steps[self.day][what] += 1

    def join(self, hero):
        if hero not in self.heroes:
            self.heroes[hero] = [1, 0]
            self.step('hero')
            self.count('AnyHero')

    def draw(self, what, rarity):
        spell = self.random.choice([id for id, levels in SPELLS.items() if levels[0]['rarity'] == rarity])
        if what == 'rune':
            self.runes.append([rarity, 1, self.random.randrange(12)])
        elif spell in self.spells:
            self.spells[spell][1] += COPIES[spell]
        else:
            self.spells[spell] = [1, 0]
            self.step('spell')

    def summon(self, what, golden, number):
        for _ in range(number):
            self.draw(what, self.random.choices(range(5), RATES[golden])[0])
        self.count('Gacha' + what.title(), number)

    def count(self, target, number=1, victim=-1):
        """Feeds the Scrapbook, which pays each level once."""
        self.done[target, victim] += number
        for (wanted, whom, quest), levels in SCRAPBOOK.items():
            while (wanted, whom) == (target, victim) and self.claimed[quest] < len(levels) \
                    and self.done[target, victim] >= levels[self.claimed[quest]]['number_require']:
                self.claimed[quest] += 1
                self.gain([levels[self.claimed[quest] - 1]])

    def reach(self, target, total, victim=-1):
        self.count(target, max(0, total - self.done[target, victim]), victim)

    def pay(self, money, price):
        if self.money[money] < price:
            return False
        self.money[money] -= price
        self.spent[money].add(self.day)
        if money == DUST:
            self.count('Crystal', price)
        return True

    # ---- battles ----
    def strength(self):
        best = sorted(level for level, _ in self.heroes.values())[-3:]
        return sum(best) / len(best)

    def next_stage(self):
        return next((stage for stage in STAGES if stage not in self.stars), None)

    def battle(self):
        """A new stage. When it is too hard or all are won: one that lacks stars, and two heroes who still learn."""
        stage, team = self.next_stage(), sorted(self.heroes.values(), reverse=True)
        if stage is None or self.strength() < NEEDED[stage]:
            stage = next((old for old, stars in self.stars.items() if stars < 3), max(self.stars, key=NEEDED.get))
            team = team[:1] + [hero for hero in team[1:] if hero[0] < 24][:2]
        margin = self.strength() - NEEDED[stage]
        if self.random.random() > min(0.9, 0.6 + 0.05 * margin):
            return
        before, stars = self.stars.get(stage, 0), min(3, int(self.random.uniform(1, 3.2 + 0.2 * margin)))
        self.diary.append(f'win {stage} {stars}')
        rewards = [r for star in (0, *range(before + 1, stars + 1)) for r in REWARDS[stage, star]]
        if stars > before:
            self.stars[stage] = stars
            self.step('stars' if before else 'stage')
            self.count('EarnStar', stars - before, 8 + stage % 2)
        mode = 'Nightmare' if stage % 2 else 'Normal'
        self.count('AnyMap' + mode)
        self.count('Complete3Star' + mode, stars // 3)
        kills = sum(wave['amount'] for wave in WAVES[stage])
        self.count('KillAnyEnemy', kills)
        for tower, share in SHARES.items():
            self.count(tower, int(share * kills * (stage < 10000)))
        for boss in {wave['enemy_id'] for wave in WAVES[stage]} & {3018, 3020}:
            self.count('KillBoss', 1, boss)
        self.count('UseSkillAnyHero', 10)
        self.count('UseAnySpell', 4 * (len(self.spells) > 0))
        self.gain(rewards)
        for hero in team[:3]:
            self.teach(hero, sum(r['number'] for r in rewards if r['type'] == 0 and r['id'] == EXP))

    def teach(self, hero, experience):
        hero[1] += experience
        while hero[0] < 24 and hero[1] >= HERO_EXP[hero[0]]:
            hero[1] -= HERO_EXP[hero[0]]
            hero[0] += 1
            self.step('hero level')
            self.count('AnyHeroUpgradeMax', hero[0] // 24)

    # ---- a day ----
    def live(self):
        self.day += 1
        visits = 1 + (self.minutes >= 45) + (self.minutes >= 120)
        energy = visits * ENERGY['max_stamina'] + self.minutes * 60 / ENERGY['time_recovery']
        self.time += min(self.minutes, energy / 5 * BATTLE)
        for _ in range((visits - 1) * (len(self.stars) >= DEFENSE_OPENS)):      # Keep the Lamp On, to wave 15
            self.time -= 2 * BATTLE
            self.diary.append('defend 15')
            self.gain([reward for wave, rewards in DEFENSE.items() if wave <= 15 for reward in rewards])
        while self.time >= BATTLE:
            self.time -= BATTLE
            self.battle()
        won = len(self.stars)
        if self.buys:
            self.go_shopping(won)
        self.gain(MORNINGS[(self.day - 1) % 30 + 1] + MILK * (self.milk > 0))
        self.milk -= 1
        self.count('CheckinDaily')
        self.summon('spell', 0, visits * (won >= SPELLS_OPEN))
        self.summon('rune', 0, visits * (won >= RUNES_OPEN))
        self.to_do_list(won)
        self.lamp_trail()
        self.attend_events()
        if self.day % 14 == 0 and won >= CUP_OPENS:
            self.gain(CUP[visits - 1])
            self.diary.append(f'cup {visits - 1}')
        self.spend(won)
        self.keep_scrapbook()
        self.look_back()
        self.diary.append('sleep')
        self.today += 1

    def go_shopping(self, won):
        """Milk each morning, then the next hero, then gems."""
        self.purse = min(PURSE, self.purse + POCKET_MONEY)
        if self.milk <= 0 and self.purse >= MILK_PACK[0]['price']:
            self.purse -= MILK_PACK[0]['price']
            self.milk = MILK_DAYS
            self.gain(MILK_PACK)
        heroes = sorted((price, id) for id, price in HERO_PACKS.items() if id not in self.heroes and won > HERO_STAGE[id])
        if heroes and self.milk > 0 and self.purse >= heroes[0][0]:
            self.purse -= heroes[0][0]
            self.join(heroes[0][1])
        if len(self.heroes) == 8 and self.purse >= GEM_PACKS[-1]['price']:
            self.purse -= GEM_PACKS[-1]['price']
            self.gain(GEM_PACKS[-1:])

    def to_do_list(self, won):
        """A quarter of an hour is enough for all of it."""
        quests = [rewards for rewards in TO_DO.values() if won >= rewards[0]['stage_unlock']]
        ticks = sum(rewards[1]['number'] for rewards in quests)
        self.gain([rewards[0] for rewards in quests])
        self.gain([reward for points, chest in CHESTS.items() if ticks >= points for reward in chest])
        self.count('DailyQuest', len(quests))
        self.count('AllDailyQuest', len(quests) // len(TO_DO))

    def lamp_trail(self):
        """Candle Side. The short visit is enough for two of the three missions."""
        if self.day % 30 == 1:
            self.lamp = self.money[WICKS] = 0
            self.trail = of_season(LAMPS, 'trail-lamps', self.today, 'level')
        self.money[WICKS] += 50 if self.minutes < 45 else 100
        while self.lamp < 30 and self.money[WICKS] >= self.trail[self.lamp + 1][0]['token']:
            self.lamp += 1
            self.step('lamp')
            self.gain(self.trail[self.lamp][:-1])

    def season(self, event):
        """The day of its season, from 1 up; 0 between two."""
        row = CALENDAR[event]
        day = (self.today - row['first_day']) % row['every_days'] + 1
        return day if day <= row['open_days'] else 0

    def attend_events(self):
        """Three quests each evening, a turn of the wheel, tea as long as one stays; the quilt is done in the end."""
        if self.season(QUILT) == CALENDAR[QUILT]['open_days']:
            self.gain(of_season(QUILT, 'quilt-gifts', self.today))
        if evening := self.season(EVENINGS):
            quests = of_season(EVENINGS, 'evening-quests', self.today)[:-1]
            chests = of_season(EVENINGS, 'evening-chests', self.today, 'point_require')
            self.gain(self.random.sample(quests[(evening + 1) % 2::2], 3) + chests.get(evening, []))
        if self.season(WHEEL):
            slots = of_season(WHEEL, 'wheel-slots', self.today)
            self.gain(self.random.choices(slots, [slot['percent'] for slot in slots]))
        if self.season(TEA):
            quests = of_season(TEA, 'tea-quests', self.today)
            self.gain([quest for quest in quests if quest['number_require'] <= self.minutes * 60])
        self.gain(SCHOOL_MORNINGS.get(self.day, []) + SCHOOL_LESSONS.get(self.day - 1, []))
        while self.road < 8 and self.money[MEDALS] >= SCHOOL_ROAD[self.road][0]:
            self.gain(SCHOOL_ROAD[self.road][1][:-1])
            self.road += 1
        if 1006 in self.heroes and self.season(MORNING) == CALENDAR[MORNING]['open_days']:
            self.gain(CASIMIR)

    def keep_scrapbook(self):
        """What it counts from what there is."""
        for mode, target in enumerate(('SpendSliverStar', 'SpendGoldStar')):
            stars = sum(stars for stage, stars in self.stars.items() if stage % 2 == mode)
            self.reach(target, sum(price <= stars for price in accumulate(LESSONS[mode])))
        self.reach('AnyTower', self.done['SpendSliverStar', -1] + self.done['SpendGoldStar', -1])
        self.reach('NormalSpell', len(self.spells))
        self.reach('EquipSpell', min(len(self.spells), len(self.heroes)))
        kinds = Counter(kind for rarity, _, kind in self.runes if rarity >= 2)
        self.reach('TypeRune', len({kind for _, _, kind in self.runes}))
        self.reach('Set6Rune', max(kinds.values(), default=0) // 6, '2~1')
        self.reach('AnyRune', sum(level >= 10 for _, level, _ in self.runes), 10)
        self.reach('RuneLevelMax', sum(level == 15 for _, level, _ in self.runes))

    def spend(self, won):
        """Gems: the next hero, then golden chests. Glowdust: the next stage, spells, runes, all heroes, lamps."""
        for money, (what, golden) in KEYS.items():
            if won >= RUNES_OPEN:
                self.summon(what, golden, self.money[money])
                self.money[money] = 0
        wanted = sorted((price, id) for id, price in HERO_PRICE.items() if id not in self.heroes and won > HERO_STAGE[id])
        while wanted and self.pay(GEMS, wanted[0][0]):
            self.join(wanted.pop(0)[1])
        while not wanted and won >= RUNES_OPEN and self.pay(GEMS, GOLDEN_PRICE):
            self.summon(self.random.choice(('rune', 'spell')), 1, 1)
        while self.pay(LAURELS, CUP_RUNE):
            self.runes.append([4, 1, max(range(12), key=[kind for rarity, _, kind in self.runes if rarity == 4].count)])
        self.train(NEEDED.get(self.next_stage(), 0) + 1)
        self.improve_spells()
        self.improve_runes()
        self.train(24)
        for lamp, price in LAMP_PRICES.items():
            if lamp not in self.defended and self.pay(DUST, price):
                self.defended.add(lamp)
                self.step('lamp to defend')

    def train(self, level):
        """Glowdust for the three best heroes who still learn, the lowest first."""
        learners = sorted(hero for hero in self.heroes.values() if hero[0] < 24)[-3:]
        while learners and min(learners)[0] < level and self.pay(DUST, 50):
            self.teach(min(learners), 50)
            learners = [hero for hero in learners if hero[0] < 24]

    def improve_spells(self):
        for id, spell in self.spells.items():
            rarity = SPELLS[id][0]['rarity']
            while spell[0] < 10:
                price = SPELLS[id][spell[0]]
                scraps = max(0, price['req_fragment'] - spell[1])
                if scraps > self.scraps[rarity] or not self.pay(DUST, price['cost']):
                    break
                self.scraps[rarity] -= scraps
                spell[:] = spell[0] + 1, spell[1] - price['req_fragment'] + scraps
                self.step('spell level')
                self.count('AnySpellUpgrade')
                self.count('SpellLevelMax', spell[0] // 10)

    def improve_runes(self):
        """Three heroes wear the best eighteen, rare ones are kept for the others, the rest is ground."""
        self.runes.sort(reverse=True)
        worn, spare = self.runes[:18], self.runes[18:]
        self.runes = worn + [rune for rune in spare if rune[0] >= 2]
        for rarity, level, _ in [rune for rune in spare if rune[0] < 2]:
            self.money[SAND] += GRIND[rarity] + int(0.8 * sum(price['dust_req'] for price in RUNE_PRICE[rarity][:level - 1]))
            self.count('Dismantle')
        for rune in self.runes:
            while rune[1] < 15:
                price = RUNE_PRICE[rune[0]][rune[1] - 1]
                if self.money[SAND] < price['dust_req'] or not self.pay(DUST, price['crystal_req']):
                    break
                self.pay(SAND, price['dust_req'])
                rune[1] += 1
                self.step('rune level')

    def look_back(self):
        levels = [level for level, _ in self.heroes.values()]
        rare, legendary = (max(Counter(kind for rarity, _, kind in self.runes if rarity >= least).values(), default=0)
                           for least in (2, 4))
        for goal, reached in {'Evening': sum(stage % 2 == 0 for stage in self.stars) == 40, 'Midnight': len(self.stars) == 80,
                              'all stars': sum(self.stars.values()) == 240, 'all heroes': len(levels) == 8,
                              'three at level 24': levels.count(24) >= 3, 'all at level 24': levels.count(24) == 8,
                              'six matching Rare runes': rare >= 6, 'six Legendary': legendary >= 6}.items():
            if reached:
                self.goals.setdefault(goal, self.day)


def longest_wait(days, last):
    marks = [0, *sorted(day for day in days if day <= last), last + 1]
    return max(b - a for a, b in zip(marks, marks[1:])) - 1


def wait_for_stars(player, days):
    won = [day for day, steps in player.steps.items() if steps['stage'] or steps['stars']]
    return longest_wait(won, days if sum(player.stars.values()) < 240 else max(won))


def follow(player, days):
    print("""       stages won             heroes             Gems    best 18 runes                     spells
 day   Evening Midnight stars number best 3 all  a day   Rare Splendid Legendary level     number at level 10""")
    earned, last = 0, 0
    for day in range(1, days + 1):
        player.live()
        if day in (1, 2, 3, 5, 7, 10, 14, 21, 30, 45, days):
            won = Counter(stage % 2 for stage in player.stars)
            heroes = [level for level, _ in player.heroes.values()]
            runes, rarities = player.runes[:18], Counter(rarity for rarity, _, _ in player.runes[:18])
            print(f'{day:4}{won[0]:10}{won[1]:9}{sum(player.stars.values()):6}'
                  f'{len(heroes):7}{player.strength():7.0f}{sum(heroes) / len(heroes):4.0f}'
                  f'{(player.earned[GEMS] - earned) / (day - last):7.0f}'
                  f'{rarities[2]:7}{rarities[3]:9}{rarities[4]:10}{sum(level for _, level, _ in runes) / max(1, len(runes)):6.0f}'
                  f'{len(player.spells):11}{sum(level == 10 for level, _ in player.spells.values()):12}')
            earned, last = player.earned[GEMS], day


def sum_up(players, days):
    print(f'Longest wait for a new stage or star: {max(wait_for_stars(player, days) for player in players)} days. Fewest steps '
          f'forward in a day: {min(sum(player.steps[day].values()) for player in players for day in range(1, days + 1))}.')
    print('Longest saving, and what is left after all: ' + ', '.join(
        f'{name} {max(longest_wait(player.spent[money], days) for player in players)} days, '
        f'{median(player.money[money] for player in players):.0f}' for money, name in NAMES.items()))
    for player in players:
        while len(player.goals) < 8 and player.day < 1000:
            player.live()
    print('Day of reaching ' + ', '.join(
        f'{goal} {mean(player.goals[goal] for player in players):.0f}' for goal in players[0].goals))


def keep_diary(today):
    player = Player(45, False, 0, today)
    for _ in range(30):
        player.live()
    print(*player.diary, sep='\n')
    for (target, victim), number in player.done.items():
        print('did', target, victim, number)
    for money, number in player.earned.items():
        print('earned', money, number)


if __name__ == '__main__' and sys.argv[1:2] == ['diary']:
    keep_diary(int(sys.argv[2]))
elif __name__ == '__main__':
    DAYS = int(sys.argv[1]) if len(sys.argv) > 1 else 60
    for minutes, buys in ((15, False), (45, False), (120, False), (45, True)):
        print(f'\n{minutes} minutes a day' + ', with pocket money' * buys)
        everybody = [Player(minutes, buys, seed) for seed in range(20)]
        follow(everybody[0], DAYS)
        for other in everybody[1:]:
            for _ in range(DAYS):
                other.live()
        sum_up(everybody, DAYS)
