"""Physics of a hard ball in collision: how long it touches, and what the air makes of it.

Contact follows Hertz (force grows with compression to the power 3/2). The ball
itself rings only near 20 kHz, so what is heard is not a ring but the air pushed
aside while the ball is suddenly accelerated: a rigid sphere that radiates as a
dipole, a problem with an exact solution (Koss and Alfredson, 1973).
"""

from dataclasses import dataclass

import numpy as np
from scipy.signal import bilinear, lfilter, resample_poly

from synthesis import SAMPLE_RATE

BALL_RADIUS = 0.0286            # m
BALL_MASS = 0.170               # kg
BALL_MODULUS = 9.0e9            # Pa, phenolic resin under a fast load
BALL_POISSON = 0.34
AIR_DENSITY = 1.2               # kg/m3
SPEED_OF_SOUND = 343.0          # m/s

OVERSAMPLING = 16               # a contact lasts only about 12 samples at 48 kHz
FINE_RATE = OVERSAMPLING * SAMPLE_RATE


@dataclass(frozen=True)
class Contact:
    """Two bodies that meet, reduced to one mass on one Hertz spring."""
    mass: float                 # kg, m1 m2 / (m1 + m2)
    radius: float               # m, r1 r2 / (r1 + r2)
    modulus: float              # Pa, 1 / ((1 - n1^2) / E1 + (1 - n2^2) / E2)
    restitution: float          # speed after / speed before

    def force(self, speed):
        """Force in newtons, sampled at FINE_RATE, of a meeting at speed in m/s."""
        stiffness = 4 / 3 * self.modulus * np.sqrt(self.radius)
        damping = 1.6 * (1 - self.restitution) / (self.restitution * speed)
        step = 1 / FINE_RATE
        compression, velocity, force = 0.0, speed, [0.0]
        while True:
            compression += velocity * step
            if compression <= 0:
                return np.array(force + [0.0])
            push = stiffness * compression ** 1.5 * max(1 + damping * velocity, 0)
            velocity -= push / self.mass * step
            force.append(push)


BALL_ON_BALL = Contact(mass=BALL_MASS / 2, radius=BALL_RADIUS / 2,
                       modulus=BALL_MODULUS / (2 * (1 - BALL_POISSON ** 2)),
                       restitution=0.94)


def sphere_pressure(acceleration, push, centre, listener, seconds):
    """Sound pressure in pascals, at FINE_RATE, of a ball accelerated in direction push.

    acceleration is in m/s2 at FINE_RATE; push is a unit vector; centre and
    listener are positions in metres.
    """
    path = np.subtract(listener, centre)
    distance = np.linalg.norm(path)
    toward_listener = np.dot(path, push) / distance
    transit = BALL_RADIUS / SPEED_OF_SOUND
    strength = AIR_DENSITY * BALL_RADIUS ** 3 * toward_listener
    numerator = [strength / (SPEED_OF_SOUND * distance), strength / distance ** 2]
    denominator = [transit ** 2, 2 * transit, 2.0]
    arrival = int(round(distance / SPEED_OF_SOUND * FINE_RATE))
    driven = np.zeros(int(seconds * FINE_RATE))
    driven[arrival:arrival + len(acceleration)] = acceleration
    return lfilter(*bilinear(numerator, denominator, FINE_RATE), driven)


def to_sample_rate(fine):
    return resample_poly(fine, 1, OVERSAMPLING)
