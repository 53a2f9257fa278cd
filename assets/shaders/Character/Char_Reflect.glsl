//! like Character/Char
//! pass Character/Reflect
