//! like Character/Char
//! pass Character/Outline
//! pass Character/Shadow
