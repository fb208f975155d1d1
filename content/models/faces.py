"""A face for each manager: his post's hat in colours of his own, hair that fits his name.

Only the cards show them; on the pier the figure of his kind stands for him. portraits.py photographs them as face_NAME.
"""
import os

from people import MANAGERS, figure

TABLE = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', 'tables', 'ManagerData.tsv')
SHIRTS = ('coral', 'blue', '#35BCB2', 'lilac', 'sun', 'rose', 'mint', '#F58A3C', 'navy', 'leaf')
HATS = ('sun', 'coral', 'blue', 'lilac', 'mint', 'rose', 'white', '#35BCB2', '#F58A3C')
SKINS = ('skin', 'skin_tan', 'skin_dark', 'skin')
HAIR = ('#7A4630', '#C96B3A', '#5B3424', '#F0A03C', '#FFF3DF', '#3B2A24', '#FFB765')


def faces():
    """Name of the picture: how he looks. Neighbours in the list never wear the same."""
    with open(TABLE, encoding='utf-8') as file:
        lines = [line.rstrip('\n').split('\t') for line in file if line.strip() and not line.startswith('#')]
    head, table = lines[0], {}
    for place, row in enumerate(lines[1:]):
        name, kind = row[head.index('Name')], row[head.index('ModelName')]
        look = dict(MANAGERS[kind][0])
        turn = place // 5
        look['shirt'] = SHIRTS[(place * 3 + turn) % len(SHIRTS)]
        hat = HATS[(place * 2 + turn) % len(HATS)]
        look['hat_colour'] = hat if hat != look['shirt'] else 'white'
        look['skin'] = SKINS[(place + turn) % len(SKINS)]
        styles = {'manager_sell': ('moustache', 'beard', 'plain'), 'manager_sailing': ('beard', 'moustache', 'plain'), 'manager_carry': ('tail', 'plain'),
                  'manager_order': ('bun', 'braids', 'tail'), 'manager_trans': ('braids', 'bun', 'tail')}[kind]
        look['curls'] = (styles[turn % len(styles)], HAIR[(place * 5 + turn) % len(HAIR)])
        table['face_' + name] = look
    return table


def builders():
    return {name: lambda _, look=look: figure(**look) for name, look in faces().items()}
