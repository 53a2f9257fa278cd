//! like Character/Char
//! pass Character/Shadow
