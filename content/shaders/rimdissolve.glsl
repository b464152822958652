//: shader "Project/RimDissolve"
//: value _BaseColor 1 1 1 1
//: value _Surface 0
//: value _SrcBlend 1
//: value _DstBlend 0
//: value _OpaqueBlend 0
//: value _EdgeColor 0 0 0 0
//: value _EdgeWidth 0.5
//: value _EdgePower 2
// Worn for the moment of a hit or while a body dissolves. Its two keywords are read as numbers, so one program serves all cases.
#define LOOKS
#include "surface"
