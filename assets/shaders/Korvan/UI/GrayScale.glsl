//! like UI/GrayScale
