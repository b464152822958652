//: shader "Project/Lit"
//: also "Project/NoLOD/Lit"
//: value _BaseColor 1 1 1 1
//: value _Surface 0
//: value _SrcBlend 1
//: value _DstBlend 0
//: value _OpaqueBlend 0
#include "surface"
