"""Figures: rigid parts, each with its joint as origin, so that one clip file moves them all."""
from kit import Shape, ball, box, group, lathe, part, prism, resize, shade, tube

SIZE = 1.25                     # people are drawn larger than life, or they would be lost beside the machines
HAND = (0, .95, .74)            # where a carried crate stands


def hat(kind, colour, detail):
    n = 12 if detail else 7
    if kind == 'cook':
        return lathe([(.295, .33), (.30, .46), (.37, .56), (.28, .71), (0, .73)], 'white', n) \
            + lathe([(.306, .33), (.309, .41)], colour, n)
    if kind == 'rain':
        return lathe([(.30, .30), (.46, .25), (.47, .28), (.315, .37), (.28, .52), (.15, .62), (0, .645)] if detail else
                     [(.30, .30), (.46, .26), (.31, .37), (.24, .56), (0, .645)], colour, n).turn(x=13).move(0, -.02, .03)
    if kind == 'straw':
        return lathe([(.30, .32), (.50, .27), (.51, .30), (.32, .36), (.30, .40), (.28, .52), (0, .57)] if detail else
                     [(.30, .32), (.50, .28), (.32, .37), (.28, .52), (0, .57)],
                     ['sun', 'sun', 'sun', colour, 'sun', 'sun'] if detail else 'sun', n).turn(x=14).move(0, -.02, .03)
    if kind == 'sailor':
        return lathe([(.30, .33), (.31, .40), (.40, .47), (.38, .54), (0, .57)], [colour, 'white', 'white', 'white'], n) \
            + ball(.06, colour, 6, 3).move(z=.57)
    if kind == 'captain':
        s = lathe([(.30, .32), (.31, .42), (.41, .50), (.38, .56), (0, .60)], ['navy', 'white', 'white', 'white'], n)
        s += prism([(-.22, .18), (.22, .18), (.17, .42), (-.17, .42)], .04, 'navy', .01, bottom=True).turn(x=-2).move(z=.345)
        return s + ball(.05, 'sun', 6, 3).move(0, .34, .41)
    if kind == 'helmet':
        return lathe([(.37, .31), (.38, .34), (.32, .36), (.30, .50), (.18, .61), (0, .64)], 'sun', n) \
            + tube([(0, -.29, .46), (0, -.15, .60), (0, .15, .60), (0, .29, .46)], .05, 'sun_dark', 4 if detail else 3)
    s = lathe([(.305, .31), (.32, .34), (.31, .46), (.22, .58), (0, .63)], ['white', colour, colour, colour], n)
    return s + prism([(-.24, .16), (.24, .16), (.20, .37), (.10, .42), (-.10, .42), (-.20, .37)] if detail else
                     [(-.24, .16), (.24, .16), (.15, .41), (-.15, .41)], .05, colour, .02, bottom=detail).turn(x=6).move(z=.355)


def hair(kind, colour):
    """Seen below a hat: a soft cap at the back, with a bun or a beard."""
    s = lathe([(.20, .06), (.29, .14), (.318, .28), (.30, .38)], colour, 8, (180, 360))
    if kind == 'bun':
        s += ball(.12, colour, 7, 4).move(0, -.32, .26)
    if kind == 'beard':
        s += lathe([(.10, -.06), (.25, .02), (.305, .12), (.31, .17)], colour, 6, (25, 155))
    return s


def figure(name='worker', shirt='coral', hat_kind='cap', skin='skin', trousers='navy', boots='sun', apron='white',
           hat_colour=None, curls=None, far=False):
    """1.7 high times SIZE, two heads and a half. Body carries Head, ArmL and ArmR; the legs hang on the root."""
    root, n = group(name), 6 if far else 12
    rim = trousers
    if far:
        body = lathe([(.22, 0), (.30, .12), (.29, .30), (.14, .58)], [rim, shirt, shirt], n).scale(y=.86)
        if apron:
            body += lathe([(.325, .08), (.335, .26), (.28, .45)], apron, 2, (45, 135)).scale(y=.93)
    else:
        body = lathe([(0, 0), (.21, .0), (.29, .09), (.30, .25), (.25, .45), (.15, .58)],
                     [rim, rim, shirt, shirt, shirt], n).scale(y=.86)
        if apron:
            body += lathe([(.302, .08), (.322, .25), (.272, .45)], apron, 5, (38, 142)).scale(y=.88)
            body += lathe([(.315, .20), (.318, .29)], 'sun', 3, (62, 118)).scale(y=.9).move(y=.012)
            body += lathe([(.302, .21), (.308, .29)], apron, 6, (142, 398)).scale(y=.88)
        else:                                       # a jacket: buttons and a bright belt
            body += lathe([(.302, .10), (.310, .17)], 'sun', 10).scale(y=.88)
            for z in (.26, .36):
                body += ball(.024, 'sun', 5, 3).move(0, .262 - (z - .26) * .3, z)
    trunk = part('Body', body, root, (0, 0, .40))
    if far:
        head = ball(.30, skin, 7, 5).scale(1, .96, .96).move(z=.24)
        for side in (-1, 1):
            head.face([(side * .105 + x, .297, .25 + z) for x, z in ((.04, -.05), (-.04, -.05), (-.04, .05), (.04, .05))], 'navy')
    else:
        head = ball(.30, skin, 12, 7).scale(1, .96, .96).move(z=.24)
        for side in (-1, 1):
            head += ball(.042, 'navy', 6, 3).scale(.8, .5, 1.25).move(side * .105, .272, .25)
            head += ball(.05, '#FFAD95', 5, 3).scale(1, .3, .7).move(side * .18, .225, .155)
            head += ball(.06, skin, 5, 3).scale(.6, 1, 1).move(side * .295, 0, .22)
        head += ball(.036, '#FFB48C' if skin == 'skin' else '#C97B51', 5, 3).move(0, .295, .19)
        if curls:
            head += hair(*curls)
    head += hat(hat_kind, hat_colour or shirt, not far)
    part('Head', head, trunk, (0, 0, .58))
    for side, mark in ((-1, 'L'), (1, 'R')):
        if far:
            arm = tube([(0, 0, .04), (side * .06, .02, -.40)], [.09, .085], shirt, 4)
            leg = tube([(0, 0, .05), (0, 0, -.30)], [.125, .11], trousers, 4) + far_box(.23, .35, .17, boots).move(y=.04, z=-.42)
        else:
            arm = tube([(0, 0, .02), (side * .05, 0, -.16), (side * .06, .02, -.33)], [.09, .088, .075], shirt, 7)
            arm += ball(.092, 'white' if apron else skin, 7, 4).move(side * .06, .03, -.39)
            leg = tube([(0, 0, .05), (0, 0, -.26)], [.125, .11], trousers, 7) + box(.23, .35, .17, boots, .06).move(y=.04, z=-.42)
        part('Arm' + mark, arm, trunk, (side * .27, 0, .48))
        part('Leg' + mark, leg, root, (side * .135, 0, .42))
    shade(root, strength=.42, reach=.5)
    resize(root, SIZE)
    group('Hand', HAND).parent = root
    return root


def far_box(x, y, z, colour):
    """Five sides of a plain box, for the far looks."""
    s, q = Shape(), [(x / 2, -y / 2), (x / 2, y / 2), (-x / 2, y / 2), (-x / 2, -y / 2)]
    for i in range(4):
        a, b = q[i], q[(i + 1) % 4]
        s.face([(*a, 0), (*b, 0), (*b, z), (*a, z)], colour)
    s.face([(*p, z) for p in q], colour)
    return s


PEOPLE = {
    'worker_coral': dict(shirt='coral'),
    'worker_blue': dict(shirt='blue', skin='skin_dark'),
    'worker_sun': dict(shirt='sun', hat_kind='rain', skin='skin_tan'),
    'worker_cook': dict(shirt='mint', hat_kind='cook'),
    'worker_lilac': dict(shirt='lilac', hat_kind='cook', skin='skin_tan'),
    'porter': dict(shirt='#35BCB2', hat_kind='helmet', skin='skin_tan', trousers='#41618A', boots='coral'),
    'sailor': dict(shirt='white', hat_kind='sailor', hat_colour='blue', trousers='blue', boots='white', apron=None),
    'manager_carry': dict(shirt='coral_dark', hat_kind='straw', skin='skin_dark', apron=None, trousers='white', boots='wood', curls=('bun', '#7A4630')),
    'manager_trans': dict(shirt='blue', hat_kind='helmet', apron=None, trousers='#41618A', curls=('beard', '#C96B3A')),
    'manager_order': dict(shirt='lilac', hat_kind='straw', skin='skin_tan', apron=None, trousers='white', boots='rose', curls=('bun', '#7A4630')),
    'manager_sell': dict(shirt='mint', hat_kind='cap', hat_colour='sun', apron=None, trousers='white', boots='coral', curls=('bun', '#FFB765')),
    'manager_sailing': dict(shirt='navy', hat_kind='captain', apron=None, trousers='white', boots='navy', curls=('beard', '#F3E3CF')),
    'vip': dict(shirt='sun', hat_kind='straw', hat_colour='rose', apron=None, trousers='white', boots='rose', curls=('bun', '#FFB765')),
}
