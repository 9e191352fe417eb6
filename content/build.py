#!/usr/bin/env python3
"""Makes most of the content below assets/: python3 content/build.py. The files are kept in the repository."""
import arsenal
import avatars
import effects
import event
import flags
import icons
import interface
import inventory
import level
import modes
import music
import parameters
import particles
import people
import player
import population
import ragdoll
import ranks
import rest
import santa
import sounds
import stage
import textures
import weapon_clips
import weapon_sounds
import weapons
import widgets

PARTS = (textures, particles, people, player, ragdoll, weapons, weapon_clips, weapon_sounds, arsenal, icons, avatars, interface,
         widgets, effects, sounds, music, parameters, event, modes, flags, ranks, level, santa, rest, stage, inventory, population)

if __name__ == '__main__':
    for part in PARTS:
        part.build()
